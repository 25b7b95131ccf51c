/*
 * Builds the gallery's views of skeletons and particle effects, with controls to try them out.
 * showEffect picks the view by the start of the address and returns a holder at once, while most
 * controls are added later, when the effect has loaded. The holder's origin is meant to be the
 * middle of the view, so the caller only has to place it.
 */
import { CacheManager, ParticleObj, SpineObj } from "#core";
import { Clock, MotionStreak, Node } from "#engine";
import { UIComponent } from "#uikit";
import { button, checkbox, choice, element, labelled } from "./htmlControls";

const WEAPON = /^spine\/equip\/.+\.png$/;
const MAX_SIZE = { width: 600, height: 1000 };

export function effectsOf(paths: string[]) {
  return paths
    .filter((path) => /\.(skel|plist)$/.test(path))
    .map((path) => path.replace(/\.\w+$/, ""))
    .sort();
}

export function showEffect(address: string, controls: HTMLElement, paths: string[]) {
  if (/^particle\//i.test(address)) return showParticles(address.replace(/@.*/, ""), controls);
  return /^spine\//i.test(address) ? showSkeleton(address, controls, paths) : null;
}

/** "@run" after the path selects the animation. */
function showSkeleton(address: string, controls: HTMLElement, paths: string[]) {
  // "spine/role/jianke@run" gives this path and "run"; without "@", wanted is undefined and the
  // first animation plays.
  const [path = "", wanted] = address.split("@");
  const spine = new SpineObj();
  const eventLog = element("pre");
  let loop = true;
  const play = (name: string) => {
    eventLog.textContent = "";
    spine.setAnimation(0, name, loop);
  };
  const logEvent = (text: string) => {
    // The newest event comes first, and the log is cut to 300 characters so that a looping
    // animation can't fill the page.
    eventLog.textContent = `${text}\n${eventLog.textContent}`.slice(0, 300);
  };
  spine.setEventListener((animation, event) => logEvent(`${animation}: ${event.data.name}`));
  spine.setCompleteListener((animation) => logEvent(`${animation} is over`));
  spine.creater(path, () => {
    const { animationNames, skins, slots } = spine.skeleton.data!;
    const first = wanted ?? animationNames[0] ?? "";
    play(first);
    scaleToFit(spine);
    controls.append(
      ...animationNames.map((name) =>
        button(`▶ ${name} (${spine.getAnimationDuration(name).toFixed(1)} s)`, () => play(name)),
      ),
      labelled(
        "loop",
        checkbox(loop, (value) => {
          // Takes effect with the next play(), as the running animation keeps its setting.
          loop = value;
        }),
      ),
      labelled(
        "speed",
        choice(["0.1", "0.5", "1", "2", "5"], "1", (speed) => spine.setAnimationSpeed(Number(speed))),
      ),
      labelled(
        "skin",
        choice(skins.keys(), "default", (name) => spine.setSkin(name)),
      ),
    );
    // Only skeletons with this slot can hold a weapon.
    if (spine.getNodeForSlot("wuqi"))
      controls.append(
        labelled(
          "weapon",
          choice(["", ...paths.filter((file) => WEAPON.test(file))], "", (file) => spine.setWeapon(file)),
        ),
      );
    controls.append(eventLog, element("h2", "slots"));
    for (const { name, attachment } of slots) {
      const show = (isShown: boolean) => {
        // Ticking the box again restores the attachment that the skeleton's data names for the
        // slot.
        spine.getNodeForSlot(name)!.attachment = isShown ? attachment : null;
      };
      controls.append(labelled(name, checkbox(attachment !== null, show)));
    }
  });
  return holderOf(spine);
}

function scaleToFit(spine: SpineObj) {
  const { x, y, width, height } = spine.skeleton.getBounds();
  // Shrinks but never enlarges. Bounds of 1200 × 1000 starting at (-600, 0) give a scale of 0.5
  // and then the position (0, -250), which brings their middle to the origin.
  const scale = Math.min(1, MAX_SIZE.width / width, MAX_SIZE.height / height);
  spine.setScale(scale);
  spine.setPosition(-(x + width / 2) * scale, -(y + height / 2) * scale);
}

/** Moves the effect, because some particles stay behind and others move along. */
function showParticles(path: string, controls: HTMLElement) {
  const effect = new ParticleObj();
  // "particle/fire/hit" is split into "particle/fire/" and "hit".
  const [, folder = "", name = ""] = /^(.*\/)(.*)$/.exec(path) ?? [];
  effect.creater(folder, name, () => {
    controls.append(
      button("stop", () => effect.particleSystem.stop()),
      button("restart", () => effect.particleSystem.restart()),
    );
  });
  const trail = new Node();
  const streak = trail.addComponent(MotionStreak);
  Object.assign(streak, { width: 24, fadeTime: 0.5, minSeg: 6, color: "#FFE19A" });
  CacheManager.getCacheData("UI/MotionStreak/light.png", "texture", (picture) => {
    streak.texture = picture?.content ?? null;
  });
  let time = 0;
  // Read from the URL, because the address has already lost its "@" part.
  let flies = !location.hash.includes("@still");
  const holder = holderOf(trail, effect);
  const end = Clock.onFrame((dt) => {
    // Once the effect is gone, the frame callback removes itself; otherwise it would keep running
    // for each effect ever shown.
    if (!effect.isValid) return end();
    // While "flies" is off, time stands still, so the effect rests where it is and later goes on
    // from there without a jump.
    if (flies) time += dt * 2;
    // A figure of eight: the height swings twice while the effect goes once from side to side, up
    // to 220 from the middle and 160 up or down.
    effect.setPosition(Math.sin(time) * 220, Math.sin(time * 2) * 160);
    trail.position = effect.position;
  });
  controls.append(
    labelled(
      "flies",
      checkbox(flies, (value) => {
        flies = value;
      }),
    ),
  );
  return holder;
}

function holderOf(...nodes: Node[]) {
  const holder = new UIComponent();
  for (const node of nodes) holder.node.addChild(node);
  return holder;
}
