/*
 * Builds the frame of the dialogs about one match and the panes for prizes, rules and rankings. A
 * tab press clears the shared pane node and calls the subclass's showTab() to fill it again, so a
 * pane lives only while its tab is open. The rules pane may have to wait for its picture, which
 * onDownloadInfo() passes on to it.
 */
#include "plaza/match/view/MatchPopup.h"

#include "client/Text.h"
#include "floor/widget/LabelRow.h"
#include "plaza/kit/Columns.h"
#include "plaza/kit/TopTabs.h"
#include "plaza/match/MatchTexts.h"
#include "plaza/media/HeadControl.h"

MatchPopup::MatchPopup(const std::string& name)
    : Dialog({.frame = "ui/panel_match", .title = "ui/match_title", .at = {667, 355}}),
      pane_(frame.add<Node>(at(0, 0, BottomLeft))) {
  frame.add<Label>(at(frame.width() / 2, frame.height() - 10), cutToWidth(matchTitle(name), 430, 32), 32, LightText).strong();
}

// The chosen tab is filled before this returns, so a subclass must have set whatever its showTab()
// reads before it calls addTabs().
void MatchPopup::addTabs(const std::string& pictures, int first, int chosen) {
  auto choose = [this](int tab) {
    select_ = tab;
    pane_.clear();
    showTab();
  };
  frame.add<TopTabs>(at(frame.width() / 2, 505), pictures, std::vector<int>{first, CBT_AWARD, CBT_RULE}, chosen, choose);
  choose(chosen);
}

void MatchPopup::onDownloadInfo() {
  // With another tab open there is no rules pane to tell; the next one looks for the picture
  // itself when it is built.
  if (auto* rules = pane_.child<RulePane>()) rules->refresh();
}

static constexpr double RowHeight = 74, RewardHeight = 68;  // a cut row at the bottom shows that there are more
static constexpr int MedalCount = 3;
static Picture medal(int place) { return place ? Picture("ui/place_" + std::to_string(place)) : Picture(); }

// ---- Prizes

namespace {
struct RewardRow : TableRow {
  struct Item {
    tagMatchRewardItem band;
    int medal;
  };
  RewardRow() : TableRow(RewardHeight) {}
  Sprite& mark = add<Sprite>(in({"", 150}));
  Label& ranks = cell({"", 210, Left}, 28);
  Label& prize = cell({"", 480, Left}, 28, StrongInk).strong();

  void fill(const Item& item) {
    mark.picture = medal(item.medal);
    ranks.text = rankText(item.band.wStartRankID, item.band.wEndRankID);
    prize.text = GetRewardName(item.band.reward);
    fitWidth(prize, 390);
  }
};
}  // namespace

RewardPane::RewardPane(Size view, const MatchOption& match, Medals medals) {
  size = view;
  std::vector<RewardRow::Item> items;
  for (int row = 1; auto& band : match.rewards()) {
    // The medal is the row's number, not the rank. For bands starting at ranks 1, 2 and 4, ByRow
    // gives medals 1, 2 and 3, while ForTopRanks gives the third row none because 4 is above
    // MedalCount.
    bool honoured = row <= MedalCount && (medals == ByRow || band.wStartRankID <= MedalCount);
    items.push_back({band, honoured ? row : 0});
    ++row;
  }
  add<PagedList<RewardRow>>(at(middle()), view, RewardHeight, "ui/match_no_rewards").show(std::move(items));
}

// ---- Rules

RulePane::RulePane(Size view, uint32_t dwMatchID) : dwMatchID_(dwMatchID), loading_(add<Node>(at(view.w / 2, view.h / 2))) {
  size = view;
  loading_.add<Sprite>(at(48, 0, Right), "plaza_match_rule_tip");
  for (int dot = 1; dot <= 3; ++dot)
    loading_.add<Sprite>(at(40 + 20 * dot, -8).tagged(dot), "plaza_match_rule_dot").visible = false;
  dots_.every(.5, [this] {
    ++ticks_;
    // The remainder runs 1, 2, 3, 0, so the dots appear one after another and then vanish
    // together: tick 6 leaves 2 and lights dots 1 and 2.
    for (int dot = 1; dot <= 3; ++dot) loading_.child(dot)->visible = dot <= ticks_ % 4;
  });
  refresh();
}

void RulePane::refresh() {
  // The visible loading node also serves as the mark that the picture is still missing. Once it is
  // hidden the path stays empty, so further calls return early and no second scroller is added.
  auto path = loading_.visible ? ImageDownload.getImagePath(dwMatchID_) : "";
  if (path.empty()) return;
  dots_.stop();
  loading_.visible = false;
  auto& scroller = add<Scroller>(at(middle()), size);
  auto& rules = scroller.content.add<Sprite>(at(size.w / 2, 0, Top), path);
  fitWidth(rules, size.w);
  // The picture hangs from its top edge, so its y is the height of the content, and never less
  // than the view. In a view 400 high, a picture 900 high sits at 900 and scrolls; one 300 high
  // sits at 400, flush with the top.
  rules.pos.y = std::max(size.h, rules.height() * rules.scale.y);
  scroller.setLength(rules.pos.y);
}

// ---- Rankings

static constexpr Column Rank{"名次", 96, Left}, Player{"昵称/ID", 250, Left}, Gain{"", 860, Right};

struct RankPane::Row : TableRow {
  using Item = Line;
  Row() : TableRow(RowHeight) {}
  Sprite& mark = add<Sprite>(in({"", 54}));
  Label& rank = cell(Rank, 26);
  LabelRow& player = add<LabelRow>(in(Player), 14);
  Label& name = player.label("", 26, StrongInk).strong();
  Label& id = player.label("", 20, CaptionInk);
  Label& gain = cell(Gain, 26, StrongInk).strong();

  void fill(const Line& line) {
    marked = line.own;
    mark.picture = medal(line.medal);
    rank.text = rankText(line.rank);
    name.text = cutToWidth(line.name, 250, 26);
    id.text = "ID:" + std::to_string(line.dwGameID);
    gain.text = line.gain;
    fitWidth(gain, 190);
  }
};

RankPane::RankPane(Size view, const char* lastHead) {
  size = view;
  // The last heading borrows position and anchor from Gain, which also places the cells in Row;
  // moving Gain moves both.
  const Column columns[] = {Rank, Player, {lastHead, Gain.x, Gain.anchor}};
  add<ColumnHeads>(at(view.w / 2, view.h, Top), view.w, columns);
  rows_ = &add<PagedList<Row>>(at(0, 0, BottomLeft), Size{view.w, view.h - ColumnHeads::Height}, RowHeight, "ui/match_no_ranks");
}

void RankPane::show(std::vector<Line> lines) { rows_->show(std::move(lines)); }
void RankPane::showFailure() { rows_->showNote("排名获取失败，请稍后再试"); }
