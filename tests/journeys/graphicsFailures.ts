import type { Page } from "playwright-core";
import type { JourneyContext } from "./JourneyContext";

/** After the browser has lost the WebGL context and restored it, the game looks the same as before. */
export default async function graphicsContextLost(context: JourneyContext) {
  const page = await context.newPage();
  await context.screen(page, "LoginNoticeView");
  await page.waitForTimeout(1500);
  const before = await sizeOfPicture(page);
  await page.evaluate(async () => {
    const canvas = document.querySelector("canvas")!;
    const card = canvas.getContext("webgl2")!.getExtension("WEBGL_lose_context")!;
    canvas.addEventListener("webglcontextlost", () => setTimeout(() => card.restoreContext(), 200));
    card.loseContext();
    await new Promise((resolve) => canvas.addEventListener("webglcontextrestored", resolve));
  });
  await page.waitForTimeout(1500);
  await context.picture(page, "after-context-loss");
  const after = await sizeOfPicture(page);
  // If texts or figures are missing, the screenshot's file is much smaller.
  if (after < before * 0.9)
    throw new Error(
      `something is missing after the context loss: the picture shrank from ${before} to ${after} bytes`,
    );
}

/** In a browser without WebGL the player sees an explanation, not a frozen loading screen. */
export const noGraphicsCard = (context: JourneyContext) =>
  expectNotice(context, () => {
    const { getContext } = HTMLCanvasElement.prototype;
    HTMLCanvasElement.prototype.getContext = function (this: HTMLCanvasElement, ...parts: any[]) {
      return parts[0].startsWith("webgl") ? null : Reflect.apply(getContext, this, parts);
    } as typeof getContext;
  });

/** The same in a browser that is too old to decode the game's pictures. */
export const noPictures = (context: JourneyContext) =>
  expectNotice(context, () => {
    const { createImageBitmap } = globalThis;
    globalThis.createImageBitmap = (async (source: ImageBitmapSource, options?: ImageBitmapOptions) => {
      if (options) throw new TypeError("no options, please");
      return createImageBitmap(source);
    }) as typeof createImageBitmap;
  });

async function expectNotice(context: JourneyContext, restrict: () => void) {
  const page = await context.blankPage();
  await page.addInitScript(restrict);
  await page.goto(context.sandbox.address);
  // In English if the device has no Chinese font.
  await page.getByText(/硬件加速|hardware acceleration/).waitFor();
  await context.picture(page, "word");
}

async function sizeOfPicture(page: Page) {
  return (await page.screenshot()).length;
}
