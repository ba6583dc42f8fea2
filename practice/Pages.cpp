#include "practice/Pages.h"

static std::string page(const std::string& body) {
  return R"(<!DOCTYPE html><html><head><meta charset="utf-8"><style>
body { margin: 0; padding: 10px 40px 28px 40px; color: #35504a; font-size: 24px; line-height: 38px; }
h2 { margin: 20px 0 4px 0; color: #244f47; font-size: 28px; font-weight: bold; line-height: 40px; }
p { margin: 0 0 10px 0; }
.note { color: #8a6a34; font-size: 21px; line-height: 32px; }
</style></head><body>)" +
         body + "</body></html>";
}

std::string noticePage(const std::vector<std::string>& notices) {
  std::string body = "<center><img src=notice.jpg></center><h2>最新公告</h2>";
  for (auto& notice : notices) body += "<p>" + notice + "</p>";
  return page(body +
              "<h2>练习服务器</h2><p>您正在和本机的练习服务器玩。牌友是电脑扮的，金币和钻石只在这里算数。</p>"
              "<p class=note>抵制不良游戏，拒绝盗版游戏。注意自我保护，谨防受骗上当。</p>");
}

std::string questionPage() {
  return page(
      "<h2>打到一半断线了怎么办？</h2><p>系统会替您接着打。重新登录后，您会回到原来的牌桌。</p>"
      "<h2>金币用完了怎么办？</h2><p>在“福利”里可以领取每日补助。</p>"
      "<h2>怎么和朋友一起玩？</h2><p>点“创建房间”，把六位房号告诉朋友，他们点“加入房间”就能坐到您的桌上。</p>"
      "<h2>忘记密码了怎么办？</h2><p>用绑定过的手机登录，再设一个新密码。</p>");
}

std::string matchPage(const std::string& match) {
  return page("<p class=note>第 " + match +
              " 号比赛</p><h2>怎么比</h2><p>人满开赛，每轮按积分排名，名次在前的进入下一轮。</p>"
              "<h2>要留意</h2><p>开赛前五分钟不能退赛。比赛中断线，系统会替您接着打。</p>");
}
