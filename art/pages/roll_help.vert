lxstart<!DOCTYPE html>
<html>
<head>
<meta charset="utf-8">
<title>转盘和签到</title>
<style>
body { margin: 0; padding: 4px 28px 28px 28px; color: #35504a; font-size: 24px; line-height: 38px; }
h2 { margin: 22px 0 6px 0; color: #244f47; font-size: 28px; font-weight: bold; line-height: 40px; }
p { margin: 0 0 10px 0; }
.note { color: #8a6a34; font-size: 21px; line-height: 32px; }
b { color: #244f47; font-weight: bold; }
table { width: 100%; margin: 4px 0 12px 0; border-collapse: collapse; }
td { padding: 7px 12px 7px 12px; border-bottom: 1px solid #e6d6ae; vertical-align: middle; }
td b, .head td { white-space: nowrap; }
.head td { border-bottom: 2px solid #e6bd6d; color: #8a6a34; font-size: 21px; }
</style>
</head>
<body>
<h2>转盘</h2>
<p>转一次，得一样。转盘上有金币、钻石、房卡、奖牌，有时还有实物。</p>
<table>
<tr class="head"><td>次数从哪里来</td><td></td></tr>
<tr><td><b>每天赠送</b></td><td>人人都有，当天有效。</td></tr>
<tr><td><b>会员赠送</b></td><td>蓝钻、黄钻、铂钻、红钻会员每天多几次。</td></tr>
<tr><td><b>玩牌得来</b></td><td>当天玩得久一些，会多出几次。页面上写着您今天玩了多少分钟。</td></tr>
</table>
<p>没用完的次数到零点清零，第二天重新送。</p>

<h2>奖品</h2>
<p>金币、钻石、房卡和奖牌马上到账。抽到实物请联系客服登记地址，我们寄给您，不收任何费用。</p>

<h2>签到</h2>
<p>每天签到一次，连续七天，一天比一天多。中间漏了一天，就从第一天重新开始。会员拿得更多。</p>

<p class="note">奖品由服务器抽取，与您转的力气和时间无关。转盘不花钱，也不能用钱买次数；谁向您卖次数，请不要相信。</p>
</body>
</html>
lxend
