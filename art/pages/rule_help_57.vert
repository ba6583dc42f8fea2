lxstart<!DOCTYPE html>
<html>
<head>
<meta charset="utf-8">
<title>连环扣玩法</title>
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
img { margin: 0 1px 0 1px; vertical-align: middle; }
</style>
</head>
<body>
<p>三个人，一张桌，条和筒两门牌。有人胡了牌局不散，剩下的人接着打，一环扣一环，所以叫<b>连环扣</b>。</p>

<h2>牌</h2>
<p>条子和筒子各一到九，每样四张，一共 72 张。一条是一只小鸟，又叫幺鸡。</p>
<p><img src="info/tile-s1.png"><img src="info/tile-s2.png"><img src="info/tile-s3.png"><img src="info/tile-s4.png"><img src="info/tile-s5.png"><img src="info/tile-s6.png"><img src="info/tile-s7.png"><img src="info/tile-s8.png"><img src="info/tile-s9.png"></p>
<p><img src="info/tile-t1.png"><img src="info/tile-t2.png"><img src="info/tile-t3.png"><img src="info/tile-t4.png"><img src="info/tile-t5.png"><img src="info/tile-t6.png"><img src="info/tile-t7.png"><img src="info/tile-t8.png"><img src="info/tile-t9.png"></p>

<h2>怎样算胡</h2>
<p>每人 10 张牌，庄家多一张先打。凑成<b>三组加一对</b>就胡了；一组是三张相同的牌，或者同一门里三张相连的牌。</p>
<p><img src="info/tile-s2.png"><img src="info/tile-s3.png"><img src="info/tile-s4.png">&nbsp; <img src="info/tile-t7.png"><img src="info/tile-t7.png"><img src="info/tile-t7.png">&nbsp; <img src="info/tile-t4.png"><img src="info/tile-t5.png"><img src="info/tile-t6.png">&nbsp; <img src="info/tile-s8.png"><img src="info/tile-s8.png"></p>
<p>只能碰和杠，<b>不能吃</b>：顺子要靠自己摸。</p>

<h2>轮到您的时候</h2>
<table>
<tr><td><b>碰</b></td><td>别人打出的牌，您手里有两张一样的。</td></tr>
<tr><td><b>杠</b></td><td>四张一样的牌。杠完从牌墙末尾补一张。</td></tr>
<tr><td><b>胡</b></td><td>别人打的、自己摸的都可以胡。一张牌可以让两家同时胡。</td></tr>
<tr><td><b>报</b></td><td>刚拿到牌就差一张，可以报胡，也叫<b>报叫</b>。报了以后摸什么打什么，不再碰牌，胡了多算 2 番。</td></tr>
<tr><td><b>请</b></td><td>没有碰杠，手里有五个对子和一张单牌，轮到您时可以请胡，也写作<b>擎胡</b>：亮出单牌，没有人要它，您就胡了。</td></tr>
<tr><td><b>过</b></td><td>这一次不要。</td></tr>
</table>
<p class="note">每一步有 15 秒，报不报有 10 秒。来不及也不要紧，系统会替您打牌，点“取消托管”就能接着自己来。</p>

<h2>一局到什么时候</h2>
<p>有两家胡了，或者牌摸完了，这一局就结束。先胡的人亮牌休息，后面的输赢与他无关。</p>

<h2>番数</h2>
<p>每多一番，输赢翻一倍；超过六番按 64 倍封顶。一手牌合几种牌型时，只算最大的一种。</p>
<table>
<tr class="head"><td>番</td><td>倍数</td><td>牌型</td></tr>
<tr><td>1</td><td>1</td><td><b>平胡</b>：三组加一对，没有别的讲究</td></tr>
<tr><td>2</td><td>2</td><td><b>对对胡</b>：三组都是三张相同的牌</td></tr>
<tr><td>3</td><td>4</td><td><b>清一色</b>：只有一门牌 &nbsp; <b>五小对</b>：五个对子加一张单牌</td></tr>
<tr><td>4</td><td>8</td><td><b>清对对</b>：一门牌的对对胡 &nbsp; <b>龙五对</b>：五个对子里有四张相同的牌</td></tr>
<tr><td>5</td><td>16</td><td><b>带幺九</b>：每组和对子里都有一或九 &nbsp; <b>清五对</b>：一门牌的五小对</td></tr>
<tr><td>6</td><td>32</td><td><b>将对对</b>、<b>将五对</b>：全是二、五、八<br><b>清幺九</b> &nbsp; <b>清龙五对</b>、<b>将龙五对</b>、<b>清将龙五对</b> &nbsp; <b>天胡</b> &nbsp; <b>地胡</b></td></tr>
</table>
<p>清对对，4 番：</p>
<p><img src="info/tile-t2.png"><img src="info/tile-t2.png"><img src="info/tile-t2.png">&nbsp; <img src="info/tile-t5.png"><img src="info/tile-t5.png"><img src="info/tile-t5.png">&nbsp; <img src="info/tile-t6.png"><img src="info/tile-t6.png"><img src="info/tile-t6.png">&nbsp; <img src="info/tile-t9.png"><img src="info/tile-t9.png"></p>
<p>带幺九，5 番：</p>
<p><img src="info/tile-s1.png"><img src="info/tile-s2.png"><img src="info/tile-s3.png">&nbsp; <img src="info/tile-s7.png"><img src="info/tile-s8.png"><img src="info/tile-s9.png">&nbsp; <img src="info/tile-t9.png"><img src="info/tile-t9.png"><img src="info/tile-t9.png">&nbsp; <img src="info/tile-t1.png"><img src="info/tile-t1.png"></p>
<p>将对对，6 番，没有一和九再加 1 番：</p>
<p><img src="info/tile-s2.png"><img src="info/tile-s2.png"><img src="info/tile-s2.png">&nbsp; <img src="info/tile-s5.png"><img src="info/tile-s5.png"><img src="info/tile-s5.png">&nbsp; <img src="info/tile-t8.png"><img src="info/tile-t8.png"><img src="info/tile-t8.png">&nbsp; <img src="info/tile-t5.png"><img src="info/tile-t5.png"></p>

<h2>还能再加</h2>
<p><b>加 1 番</b>：断幺九（没有一和九）、杠上花、杠上炮、抢杠、海底捞、海底炮。<br><b>加 2 番</b>：报胡以后胡牌。</p>
<p>结算时还会标出<b>根</b>（四张相同的牌）和<b>卡</b>（四五六里的五），它们不加番。</p>

<h2>输赢怎么算</h2>
<table>
<tr><td><b>点炮</b></td><td>谁打出的牌，谁付：底分 × 倍数。</td></tr>
<tr><td><b>自摸</b></td><td>还在打的每一家都付：底分 × 倍数，再加 2 个底分。</td></tr>
<tr><td><b>刮风</b></td><td>杠别人打出的牌，打牌的人付 2 个底分；<br>碰过以后自己摸到第四张，还在打的每家付 1 个底分。</td></tr>
<tr><td><b>下雨</b></td><td>四张都是自己摸的，还在打的每家付 2 个底分。</td></tr>
<tr><td><b>转雨</b></td><td>刚杠完就点炮，这一杠赢来的分转给胡牌的人，也叫转移。</td></tr>
<tr><td><b>查叫</b></td><td>牌摸完了，没听牌的要付给听牌的，按那手牌最大能胡的番数。</td></tr>
</table>
<p>64 倍封顶、自摸加 2 个底分是大厅的规矩；自己开的房间，按开房时的选择。</p>
<p class="note">点右边的灯泡，可以看到现在听哪几张、各有几番、还剩几张。祝您手气好！</p>
</body>
</html>
lxend
