import type { UIComponent, UIList, UIRichText } from "#uikit";

const LEAST_HEIGHT = 16;

/** Fills a list with the paragraphs of a text. Each row is as high as its own. */
export function showLines(list: UIList, lines: readonly string[]) {
  list.isAsyncInit = false;
  list.setItemRenderer((index: number, item: UIComponent) => {
    const text = item.getChild<UIRichText>("uiContentText")!;
    text.text = lines[index]!;
    item.height = Math.max(text.height, LEAST_HEIGHT);
  });
  list.setNumItems(lines.length);
  if (lines.length > 0) list.scrollToView(0);
}
