/** Effects of screens and battles, by the path under which the client loads them. */
import type { Figure } from "../figures/figure";
import { COLOR, QUALITY } from "../svg";
import { BATTLE_EFFECTS } from "./battle";
import { orbit } from "./battle/effectMotion";
import { newCareer } from "./careerChange";
import { type EffectAnimation, effect, effectAnimation } from "./effect";
import {
  during,
  fire,
  flash,
  frameFlash,
  gleam,
  glowingFrame,
  lightColorOf,
  moved,
  petals,
  pulsingGlow,
  rays,
  rim,
  risingStreaks,
  runningLight,
  shockwave,
  smoke,
  sparks,
  star,
  twinkle,
} from "./effectElements";

/**
 * Maps each path to a function that builds its figure, so nothing in the table is drawn before it
 * is asked for. An entry lists animations by name; effectAnimation takes their duration in seconds
 * and then groups of lights, and effect joins them into a figure, in some cases with named points.
 * The small builders above the table return lists of lights or whole animations, so that screens
 * with a similar look share them. Some animations also carry events, whose time is a share of the
 * duration and not in seconds.
 */
const GOLD = COLOR.bronzeLight;
/**
 * Like WATER and VIOLET, this also colors one of the AURAS, so a change reaches further than the
 * screens.
 */
const JADE = "#8FE3B5";
const FIRE = "#FF9A4A";
const WATER = "#9FDCFF";
const VIOLET = "#C79BFF";

/** The event is the moment at which the client shows what follows the effect. */
const withEvent = (at: number, shown: EffectAnimation, name = "stack_key"): EffectAnimation => ({
  ...shown,
  events: [{ at, name }],
});

/**
 * Returns a flat list of lights around (0, 0), so it can be passed through moved or during like a
 * single element. "zhuling_texiao" shifts it by -262, and "tujian_texiao" delays a second one to
 * the last 60 percent of its animation.
 */
const burst = (color: string, size: number) => [
  ...flash(color, size),
  ...shockwave(color, size),
  ...sparks(color, size),
];
/**
 * The ring stays flat at the feet, while streaks and sparks are raised by 150 to surround the
 * body.
 */
const levelUp = (color: string) => [
  ...shockwave(color, 300, 0.3),
  ...moved(0, -150, risingStreaks(color, 220, 360, 10)),
  ...moved(0, -150, sparks(color, 420, 12)),
];
/**
 * Built once when the module loads, unlike the other animations in the table, which are made anew
 * on each call. The keys are the names of the animations.
 */
const celebration = {
  animation: effectAnimation(6, rays(GOLD, 620)),
  animation2: effectAnimation(4, pulsingGlow(GOLD, 260), twinkle(GOLD, 240, 180)),
  petals: effectAnimation(7, petals(480, 860, 22)),
};

/**
 * Makes one animation for each quality, with `to` included. `less` lowers only the number in the
 * name, never the color: qualities(2, 13, "g", comingFrame, 1) gives "g1" to "g12" in the colors
 * of qualities 2 to 13. The names must not overlap when two results are spread into one object,
 * hence the prefix.
 */
const qualities = (
  from: number,
  to: number,
  prefix: string,
  make: (color: string) => EffectAnimation,
  less = 0,
) =>
  Object.fromEntries(
    Array.from({ length: to - from + 1 }, (_, i) => [
      `${prefix}${from + i - less}`,
      make(lightColorOf(from + i)),
    ]),
  );

/**
 * Frames around item cells, in the colour of the item's quality. Their animations are named "k" (staying) or "g"
 * (coming) and the quality; in `kuang_texiao`, the quality minus 1.
 */
const stayingFrame = (color: string) => effectAnimation(2.4, glowingFrame(color, 108));
const comingFrame = (color: string) =>
  effectAnimation(0.6, frameFlash(color, 112), flash(color, 190), sparks(color, 190, 6));

/** Glow that magic equipment adds around its wearer. */
const AURAS = { hit: "#FFC04A", fire: "#FF7A3A", ice: WATER, wind: JADE, thunder: VIOLET, poison: "#A6D65A" };

/**
 * The glows and streaks are built around (0, 0) and then raised by 280, half of the character's
 * height, so they are centered on the body. The flat ring and the low glow are added without that
 * shift and stay at the feet.
 */
function aura(color: string) {
  // The character is about 560 high.
  const around = [
    ...pulsingGlow(color, 900),
    ...pulsingGlow(color, 620, 760),
    ...pulsingGlow(color, 520, 700),
    ...risingStreaks(color, 620, 640, 25),
  ];
  const light = effectAnimation(
    2,
    moved(0, -280, around),
    pulsingGlow(color, 640, 150),
    shockwave(color, 620, 0.22),
  );
  // One animation serves under all three names, so the aura looks the same whichever of them is
  // played.
  return effect({ stand: light, animation: light, fx_stack_up: light });
}

/**
 * `numbered` and `keys` are declared below this table. That works because they are used only
 * inside functions that run later; calling them directly here would throw while the module loads.
 * The spreads at the end add one path for each of the AURAS, such as "Spine/effect/hit_aura", and
 * then the battle effects, which replace an earlier entry if a path occurs twice. In
 * "zhujiemian_texiao", the four bends become "xian", "xian2", "xian3" and "xian4", each with its
 * event at 0.8 of 0.4 seconds, that is after 0.32.
 */
export const EFFECTS: Record<string, () => Figure> = {
  // Rewards
  "Spine/UI/gongxihuode_texiao": () => effect(celebration),
  "Spine/UI/jinji_texiao": () =>
    effect({
      animation: effectAnimation(2, glowingFrame(GOLD, 208, 80)),
      animation2: effectAnimation(2, pulsingGlow(GOLD, 240), twinkle(GOLD, 200, 200)),
    }),
  "Spine/UI/kuang_texiao": () =>
    effect({ ...qualities(2, 13, "g", comingFrame, 1), ...qualities(4, 13, "k", stayingFrame, 1) }),
  "Spine/UI/shouchong_texiao": () =>
    effect({
      ...qualities(1, 13, "k", stayingFrame),
      wk1: effectAnimation(2.4, glowingFrame(GOLD, 150, 170)),
      wk2: effectAnimation(2.4, glowingFrame(JADE, 150, 170)),
    }),
  "Spine/UI/Gift/glimmer": () => effect({ animation: effectAnimation(3, twinkle(GOLD, 170, 170, 6)) }),
  "Spine/UI/szg_texiao": () => effect({ animation: effectAnimation(0.5, burst(GOLD, 230)) }),
  "Spine/UI/heimuya_teiao": () =>
    effect({ animation: effectAnimation(3, glowingFrame(GOLD, 150), twinkle(GOLD, 130, 130, 6)) }),
  "Spine/UI/gq_texiao": () => effect({ animation: effectAnimation(3, twinkle(GOLD, 110, 110, 7)) }),
  "Spine/ui/jiesuan/efx_gxhuode": () =>
    effect({
      gongxihuode: effectAnimation(0.7, burst(GOLD, 640), during(0.1, 1, sparks("#F27A6A", 620, 14, 3))),
      gongxihuode_loop: effectAnimation(6, rays(GOLD, 760), petals(680, 760, 16)),
    }),
  "Spine/ui/jiesuanOld/efx_jiesuan": () =>
    effect({ wuti_chuxian: effectAnimation(0.5, flash("#FFFFFF", 170), sparks(GOLD, 170, 8)) }),

  // Progress and upgrades
  "Spine/ui/UpLevel/efx_dengjitisheng": () =>
    effect(
      {
        fx_01_down: effectAnimation(0.8, moved(0, -160, [...flash(GOLD, 700), ...shockwave(GOLD, 680)])),
        fx_01_up: effectAnimation(
          0.8,
          moved(0, -160, [...sparks(GOLD, 640, 18), ...during(0, 0.6, gleam(500, 110))]),
        ),
        fx_02_down_loop: effectAnimation(6, rays(GOLD, 680)),
        fx_02_up_loop: effectAnimation(3, twinkle(GOLD, 460, 160, 9)),
      },
      { wenzi: [0, -160] },
    ),
  "Spine/UI/juese_shengji": () => effect({ sj_up: effectAnimation(1, levelUp(GOLD)) }),
  "Spine/UI/tupo_texiao": () =>
    effect(
      { animation: effectAnimation(1.4, burst(GOLD, 420)), up: effectAnimation(1.4, levelUp(JADE)) },
      { zi: [0, 0] },
    ),
  "Spine/UI/p7_juese_jinjie01": newCareer,
  "Spine/UI/p7_touxian_shengji": () => effect({ animation: effectAnimation(1, burst(GOLD, 520)) }),
  "Spine/UI/p7_ronglu_shengji": () =>
    effect({ animation: effectAnimation(1, gleam(140, 92), sparks(FIRE, 100, 5)) }),
  "Spine/UI/zhujiemian_texiao": () =>
    effect({
      animation: effectAnimation(2, glowingFrame(JADE, 136, 48)),
      animation2: effectAnimation(0.4, burst(JADE, 130)),
      animation3: effectAnimation(2, twinkle(GOLD, 120, 30, 2)),
      ...Object.fromEntries(
        [0, 30, -30, 60].map((bend, i) => [
          i ? `xian${i + 1}` : "xian",
          withEvent(0.8, effectAnimation(0.4, runningLight(JADE, 150, bend))),
        ]),
      ),
      dian: effectAnimation(0.4, flash(JADE, 90), shockwave(JADE, 56)),
    }),
  "Spine/UI/huo_texiao": () =>
    effect({
      di_down: effectAnimation(2, moved(0, 60, pulsingGlow(FIRE, 200, 90)), moved(0, 72, fire(112, 92))),
      xian_up: effectAnimation(1.6, pulsingGlow(GOLD, 30, 26)),
      man_up: effectAnimation(
        1.6,
        pulsingGlow(FIRE, 240),
        moved(0, 70, fire(124, 222)),
        risingStreaks(GOLD, 110, 200, 6),
      ),
    }),
  "Spine/UI/jingmai_texiao": () =>
    effect({
      animation: effectAnimation(0.6, shockwave(FIRE, 150, 0.4)),
      animation2: effectAnimation(0.6, sparks(GOLD, 190, 8), risingStreaks(FIRE, 70, 130, 4)),
    }),
  "Spine/UI/zhijijinji_texiao": () =>
    effect({
      dianji: { ...effectAnimation(1.2, burst(GOLD, 260)), events: keys(0.3, 0.5, 0.7) },
      dianji2: { ...effectAnimation(1.2, burst(VIOLET, 260)), events: keys(0.3, 0.5, 0.7) },
      baozha: effectAnimation(0.9, burst(GOLD, 620), smoke(520, 7)),
      baozha2: effectAnimation(0.9, sparks(FIRE, 640, 20, 5)),
      beijing: effectAnimation(6, rays(GOLD, 700)),
    }),
  "Spine/UI/zhuling_texiao": () =>
    effect({
      animation: withEvent(0.25, effectAnimation(0.7, gleam(600, 88), moved(-262, 0, burst(GOLD, 110)))),
    }),
  "Spine/UI/gengu_texiao": () =>
    effect({ animation: withEvent(0.5, effectAnimation(0.7, gleam(560, 90), sparks(JADE, 300, 8))) }),
  "Spine/UI/tujian_texiao": () =>
    effect({
      animation1: effectAnimation(0.8, burst(GOLD, 260)),
      animation2: withEvent(0.7, effectAnimation(1, burst(VIOLET, 420), during(0.4, 1, burst(GOLD, 420)))),
    }),

  // Others
  "Spine/UI/jiemian_dianji": () =>
    effect({ animation: effectAnimation(0.4, shockwave("#FFFFFF", 90), sparks(GOLD, 110, 6)) }),
  "Spine/UI/zlts_texiao": () =>
    effect({
      animation: effectAnimation(1.6, during(0, 0.5, [...gleam(480, 92), ...sparks(GOLD, 420, 12)])),
    }),
  "Spine/UI/xianshicongbang_texiao": () =>
    effect({ animation: effectAnimation(2, pulsingGlow(FIRE, 110), twinkle(GOLD, 90, 90, 4)) }),
  "Spine/UI/mgg_texiao": () =>
    effect({ animation: effectAnimation(2, pulsingGlow(JADE, 120), twinkle(JADE, 90, 90, 4)) }),
  // Around buttons, perhaps for hours. It doesn't move, so that on the home screen players notice the moving glow of a
  // finished task.
  "Spine/UI/p7_huanganniu": () => effect({ animation: effectAnimation(2, rim(GOLD, 204, 66)) }),
  "Spine/UI/p7_shouchong": () => effect({ shouchong: effectAnimation(2, glowingFrame(GOLD, 30)) }),
  "Spine/UI/p7_houhualianqi_texiao": () =>
    effect(numbered(6, (color) => effectAnimation(2, pulsingGlow(color, 260), twinkle(color, 220, 260)))),
  "Spine/UI/p7_shijiechuansongzhen": () => effect({ fx_stack_up: effectAnimation(1, levelUp(WATER)) }),
  "Spine/UI/p7_zadan": () =>
    effect({
      quizi: effectAnimation(0.5, smoke(160)),
      dan_za2: effectAnimation(0.7, burst(GOLD, 320), smoke(260)),
    }),
  "Spine/7p_tongrong_texiao": () => effect({ animation: effectAnimation(1, burst(GOLD, 300)) }),
  "Spine/change_texiao2": () => effect({ animation: effectAnimation(0.7, smoke(340, 8), sparks(GOLD, 300)) }),

  // The sparks circle on the ring around a skill's icon, so that the icon stays visible.
  "Spine/UI/jinengtubiao_texiao": () =>
    effect({ animation: effectAnimation(0.6, orbit(star(GOLD), 3, 60, 56, 1 / 3)) }),
  ...Object.fromEntries(
    Object.entries(AURAS).map(([name, color]) => [`Spine/effect/${name}_aura`, () => aura(color)]),
  ),
  ...BATTLE_EFFECTS,
};

/** The same animation in the colours of the qualities from 3 on. */
const numbered = (count: number, make: (color: string) => EffectAnimation) =>
  Object.fromEntries(
    Array.from({ length: count }, (_, i) => [i ? `animation${i + 1}` : "animation", make(QUALITY[i + 2])]),
  );

/**
 * The first event has no number and the second continues with 4, so keys(0.3, 0.5, 0.7) gives
 * "stack_key", "stack_key4" and "stack_key5". In an animation of 1.2 seconds they come after 0.36,
 * 0.6 and 0.84 seconds. The order of the arguments decides the names.
 */
const keys = (...shares: number[]) =>
  shares.map((at, i) => ({ at, name: i ? `stack_key${i + 3}` : "stack_key" }));
