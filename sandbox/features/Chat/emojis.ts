/** For use in texts. */
export const emojiNames =
  "微笑 大笑 倾心 大哭 发怒 吃惊 得意 晕了 瞌睡 害羞 眨眼 吐舌 流汗 发财 斜眼 星眼 委屈 无语 品茶 吃包 战意 飞吻 加油 偷笑".split(
    " ",
  );

/** Sent as messages of their own. Bots use a sticker only at these hours of the day, if any are given. */
export const stickers: [face: string, word: string, from?: number, until?: number][] = [
  ["加油", "加油！"],
  ["得意", "承让！"],
  ["星眼", "佩服！"],
  ["发财", "恭喜！"],
  ["害羞", "多谢！"],
  ["瞌睡", "晚安～", 21, 24],
  ["品茶", "喝茶～"],
  ["大笑", "哈哈哈"],
  ["大哭", "输惨了"],
  ["吃惊", "什么？"],
  ["战意", "再来！"],
  ["微笑", "早啊！", 5, 10],
];

export const emojiId = (index: number) => 101 + index;
export const stickerId = (index: number) => 301 + index;
