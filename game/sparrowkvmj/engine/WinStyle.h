// How a win is called, shown and remembered at its seat. The first kind that holds decides.
#pragma once
#include "game/sparrowkvmj/view/GameClientView.h"

struct WinStyle {
  uint16_t kind;   // all of these bits
  uint16_t voice;  // for playGameAction
  GameClientView::Ani picture;
  GameClientView::Badge badge;
};

inline const WinStyle& winStyle(uint16_t kind) {
  using namespace cmd;
  using V = GameClientView;
  static constexpr WinStyle all[] = {
      {WIK_EX_TIAN_HU, WIK_EX_TIAN_HU, V::ANI_TIANHU, V::CH_TIANHU},
      {WIK_EX_DI_HU, WIK_EX_DI_HU, V::ANI_DIHU, V::CH_DIHU},
      {WIK_EX_GANG_KAI, WIK_EX_GANG_KAI, V::ANI_GANGHUA, V::CH_GANGHUA},
      {WIK_EX_GANG_PAO, WIK_EX_GANG_PAO, V::ANI_GANGPAO, V::CH_GANGPAO},
      {WIK_EX_QING_HU, WIK_EX_QING_HU, V::ANI_QINGHU, V::CH_QINGHU},  // silent: it was called when it was requested
      {WIK_EX_ZIMO, WIK_EX_ZIMO, V::ANI_ZIMO, V::CH_ZIMO},
      {WIK_EX_CHI_BAO_HU | WIK_EX_CHI_QING_HU, WIK_EX_CHI_HU, V::ANI_ZBAOQING, V::CH_ZBAOQING},
      {WIK_EX_CHI_BAO_HU, WIK_EX_CHI_HU, V::ANI_ZBAOHU, V::CH_ZBAOHU},
      {WIK_EX_CHI_QING_HU, WIK_EX_CHI_HU, V::ANI_ZQINGHU, V::CH_ZQINGHU},
      {0, WIK_EX_CHI_HU, V::ANI_HU, V::CH_HU},
  };
  const WinStyle* style = all;
  while ((kind & style->kind) != style->kind) ++style;
  return *style;
}
