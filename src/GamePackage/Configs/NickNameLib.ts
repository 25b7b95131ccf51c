/** Words for random player names. None of them is a character from a known story. Patch scripts may add words. */
export const NickNameLib = {
  /** First part of a random player name, for both sexes. */
  name: words(`
    云 风 凌 苏 叶 萧 秦 楚 陆 沈 顾 江 林 白 墨 洛 韩 宁 温 卫 纪 穆 柳 钟 唐 宋 齐 裴 傅 谢 桑 莫 祁 池
    闻 燕 夏 霍 岳 季 贺 乔 岑 阮 商 梅 宫 厉 聂 舒 颜 盛 尹 骆 封 花 冷 易 席 展 南宫 慕容 上官 欧阳 司徒
    东方 西门 独孤 令狐 诸葛 皇甫 夏侯 长孙 轩辕 北冥 百里 公孙 宇文 司空 端木 钟离 即墨 拓跋 澹台
  `),
  /** Second part of a random name for a man. */
  male: words(`
    长川 无事 青石 登高 破晓 逐日 惊雷 归尘 问山 怀橘 望潮 归帆 系舟 听涛 观澜 守拙 野渡 御风 承露 晒书
    疏星 南坡 北窗 耕云 云起 归鸿 寒江 玄舟 春和 既明 扶摇 照野 临溪 知春 遥山 半山 沧海 听雁 蓑衣 斩浪
    从容 无尘 醉墨 抱朴 鸣谦 远游 五里 十里 一笑 半仙 大勇 石磊 火山 平川 徐行 明远 清和 道远 定波 乘月
  `),
  /** Second part of a random name for a woman. */
  female: words(`
    渔歌 踏雪 晚照 若水 新霜 青萝 听雨 谷雨 晚萤 疏影 薄荷 炊烟 见雪 鸣蝉 采薇 静姝 紫苏 落英 念青 拾月
    步月 星眠 未央 知画 清浅 盈月 采莲 风絮 云裳 霓裳 暮雪 朝露 烟罗 芷兰 月牙 小满 梨落 桃夭 锦书 素心
    琉璃 忘忧 南枝 画眉 回雪 吟秋 寻春 踏歌 映雪 沐晴 丹青 冰弦 青鸾 铃兰 清圆 初一 糖糖 豆蔻 凌波 晓棠
  `),
  verb: words(
    "追风 逐月 听雨 炼丹 打铁 爬山 钓鱼 种药 看云 守炉 挖矿 骑鹤 磨剑 赶海 摘星 扫雪 饮茶 读经 画符 驯鹿",
  ),
  noun: words(
    "少侠 掌门 炉童 铁匠 仙鹤 灵狐 矿工 渔翁 药师 剑客 掌柜 道长 小虎 石狮 青牛 木鱼 葫芦 竹笋 山楂 包子",
  ),
  adjective: words(
    "快乐的 安静的 贪吃的 勇敢的 爱睡的 迷路的 骄傲的 害羞的 倔强的 闪亮的 圆滚滚的 慢吞吞的 古怪的 温柔的",
  ),
  adverb: words("悄悄 天天 偷偷 慢慢 一直 偶尔 努力 专心 大声 默默 欢快地 认真地 匆忙地 悠闲地"),
  verbObj: words(
    "炼丹药 打铁锤 找灵石 追野猪 晒太阳 守山门 数星星 喂仙鹤 种萝卜 修飞剑 烤红薯 捡宝箱 背口诀 补道袍",
  ),
};

function words(list: string) {
  return list.trim().split(/\s+/);
}
