import type { Part, UIObject, UIProgressBar } from "#uikit";

type Bar = UIProgressBar & { ui: { title: UIObject } };

export function showProgress(bar: Bar, value: number, max: number, text = `${value}/${max}`) {
  bar.max = max;
  bar.value = value;
  bar.ui.title.text = text;
}

/** The bar turns gold when the goal is reached. */
export function showGoal(bar: Part<"UIPublic/Progress">, done: number, needed: number, text?: string) {
  bar.setPages({ state: done < needed ? "going" : "done" });
  showProgress(bar, Math.min(done, needed), needed, text);
}

/** For example at the highest level. */
export const showComplete = (bar: Bar, text: string) => showProgress(bar, 1, 1, text);
