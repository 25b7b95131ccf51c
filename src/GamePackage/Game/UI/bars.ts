import type { Part, UIObject, UIProgressBar } from "#uikit";

type Bar = UIProgressBar & { ui: { title: UIObject } };

/** So much of so much, on a bar and in its words. */
export function showProgress(bar: Bar, value: number, max: number, words = `${value}/${max}`) {
  bar.max = max;
  bar.value = value;
  bar.ui.title.text = words;
}

/** How far a goal is, and no further. The bar turns to gold when it is reached. */
export function showGoal(bar: Part<"UIPublic/Progress">, done: number, needed: number, words?: string) {
  bar.setPages({ state: done < needed ? "going" : "done" });
  showProgress(bar, Math.min(done, needed), needed, words);
}

/** The bar of what has no next level. */
export const showComplete = (bar: Bar, words: string) => showProgress(bar, 1, 1, words);
