import type { UIComponent, UIList, UIText } from "#uikit";

const LEAST_HEIGHT = 16;

type Paragraph = UIComponent & { ui: { uiContentText: UIText } };
type Paragraphs = { fill(lines: readonly string[], render: (row: Paragraph, line: string) => void): void };

/** Fills a list with the paragraphs of a text. Each row is as high as its own. */
export function fillParagraphs(list: Paragraphs & UIList, lines: readonly string[]) {
  list.isAsyncInit = false;
  list.fill(lines, (row: Paragraph, line) => {
    const text = row.ui.uiContentText;
    text.text = line;
    row.height = Math.max(text.height, LEAST_HEIGHT);
  });
  if (lines.length > 0) list.scrollToView(0);
}
