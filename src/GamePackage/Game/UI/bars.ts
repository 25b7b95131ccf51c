import type { UIObject, UIProgressBar } from "#uikit";

type Bar = UIProgressBar & { ui: { title: UIObject } };

/** So much of so much, on a bar and in its words. */
export function showProgress(bar: Bar, value: number, max: number, words = `${value}/${max}`) {
  bar.max = max;
  bar.value = value;
  bar.ui.title.text = words;
}

/** The bar of what has no next level. */
export const showComplete = (bar: Bar, words: string) => showProgress(bar, 1, 1, words);
