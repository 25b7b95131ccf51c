import type { UIComponent, UIList, UIText } from "#uikit";

const MIN_HEIGHT = 16;

type Paragraph = UIComponent & { ui: { uiContentText: UIText } };
type Paragraphs = { fill(lines: readonly string[], render: (row: Paragraph, line: string) => void): void };

export function fillParagraphs(list: Paragraphs & UIList, lines: readonly string[]) {
  list.isAsyncInit = false;
  list.fill(lines, (row: Paragraph, line) => {
    const text = row.ui.uiContentText;
    text.text = line;
    row.height = Math.max(text.height, MIN_HEIGHT);
  });
  if (lines.length > 0) list.scrollToView(0);
}
