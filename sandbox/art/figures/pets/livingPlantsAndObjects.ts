/*
 * Describes the mushroom, ginseng, inkling and ember as moves, colours and a limbs string. Three
 * of them get their features from face, which is called while the module loads and inserts its
 * lines in the body limb; the inkling spells out its own eyes, mouth and single cheek. The limbs
 * hang from puppet or from body, and their set differs by pet: the mushroom and ginseng have legs,
 * the inkling has a stone in their place, and the ember has neither but adds a halo.
 */
import type { Animal } from "../animalFigure";
import { face } from "./face";

/**
 * In the mushroom, face(5, -33, 9, 0.62) sets eyes at x -4 and 14, cheeks at -10 and 20 on y -24,
 * and a mouth from 1 to 9, which fits the stem's width; a narrower stem needs a smaller reach. In
 * the ember, the face follows the heart patch, which would otherwise cover it. Each of the
 * inkling's ink eyes sits two units to the right of its white dot, -4 on -6 and 19 on 17, so eye
 * and dot have to be moved as a pair. Its stone hangs from puppet, not body, and so stays apart
 * from the body's own motion.
 */
export const LIVING_OBJECTS = {
  mushroom: {
    moves: ["swell", "hop", "pounce"],
    colors: { main: "#B9783E", stem: "#FFF0D4" },
    limbs: `
    leg_far: puppet 12 -8
      oval stem-25 14 -5 9 5
    leg_near: puppet -8 -8
      oval stem-12 -8 -4 9 5
    arm_far: body 22 -26
      oval stem-12 28 -22 7 5
    body: puppet 0 -24
      shape stem M-16 -56C-22 -40 -28 -24 -22 -14C-14 -4 20 -4 26 -14C30 -24 26 -40 20 -56Z
      ${face(5, -33, 9, 0.62)}
    arm_near: body -20 -26
      oval stem -26 -21 7 5
    leaf: body 2 -52
      shape main M-42 -54C-42 -80 -18 -94 2 -94C24 -94 46 -78 46 -54C34 -44 -30 -44 -42 -54Z
      dot cream -20 -70 9 7
      dot cream 8 -81 8 5
      dot cream 28 -63 7 6
      dot cream 2 -60 4.5 3.5`,
  },
  ginseng: {
    moves: ["swell", "hop", "whirl"],
    colors: { main: "#F4DCA8", green: "#4FA85A" },
    limbs: `
    leg_far: puppet 12 -16
      shape main-20 M4 -20C6 -8 12 -2 24 0C20 -8 22 -14 20 -22Z
    leg_near: puppet -8 -16
      shape main M2 -20C0 -8 -6 -1 -18 1C-14 -8 -18 -14 -16 -22Z
    arm_far: body 22 -36
      shape main-20 M20 -42C32 -42 40 -46 46 -54C46 -38 34 -30 20 -30Z
    leaf: body 2 -70
      line ink 3 M2 -70L4 -98
      shape green M2 -72C-10 -90 -26 -92 -36 -86C-28 -72 -12 -68 2 -72ZM2 -72C14 -92 30 -92 40 -86C32 -72 16 -68 2 -72Z
      oval red -3 -99 6
      oval red 11 -99 6
      oval red 4 -107 6
    body: puppet 0 -30
      shape main M-26 -50C-26 -68 -10 -74 2 -74C16 -74 30 -66 30 -50C30 -34 24 -12 2 -12C-18 -12 -26 -32 -26 -50Z
      line main-35 2 M-22 -60L-14 -62M16 -66L23 -62
      shape red M-18 -31Q2 -36 23 -31L3 -11Z
      dot bronze 3 -25 3.5
      ${face(5, -52, 10, 0.64)}
    arm_near: body -20 -36
      shape main M-20 -42C-32 -40 -38 -32 -42 -20C-32 -26 -26 -28 -18 -31Z`,
  },
  inkling: {
    moves: ["swell", "hop", "pounce"],
    colors: { main: "#3E4660" },
    limbs: `
    stone: puppet 0 -6
      shape #8C969B M-40 -14L42 -14L38 0L-36 0Z
      line #5F686E 2.5 M-30 -6L32 -6
    arm_far: body 28 -32
      rod #C99A5A 4.5 M36 -18L48 -66
      shape snow M43 -64C36 -78 48 -88 56 -98C58 -86 64 -72 53 -62Z
      patch ink M45 -83C48 -89 52 -93 56 -97C57 -91 58 -86 59 -80C54 -76 50 -86 45 -83Z
      oval main 39 -34 8
    leaf: body -4 -66
      shape main M-16 -62C-12 -74 -14 -84 -26 -90C-4 -94 10 -80 12 -62Z
      oval main -36 -78 4
    body: puppet 0 -14
      shape main M-36 -12C-30 -18 -32 -26 -32 -36C-32 -58 -16 -70 0 -70C18 -70 32 -56 32 -36C32 -26 30 -18 36 -12C20 -7 -20 -7 -36 -12Z
      line #9FB0D8 3.5 M-24 -46Q-22 -58 -12 -62
      dot white -6 -41 8.5 10
      dot white 17 -41 8.5 10
      eye ink -4 -41 0.68
      eye ink 19 -41 0.68
      line white 2.5 M2 -25Q7 -20 12 -25
      dot #F0705A/70 -17 -28 5 3`,
  },
  ember: {
    moves: ["hover", "drift", "swoop"],
    colors: { main: "#FFB03A>#E8482E", heart: "#FFF6C8>#FFD05A" },
    limbs: `
    halo: puppet 0 -50
      glow #FFB45A/80 2 -52 62
    tail: body -20 -30
      shape main M-18 -20C-38 -16 -54 -28 -56 -50C-48 -42 -44 -46 -42 -54C-36 -44 -28 -44 -20 -42Z
    arm_far: body 28 -38
      shape main M26 -30C40 -28 50 -38 50 -56C44 -48 36 -48 28 -46Z
    body: puppet 0 -36
      shape main M-30 -42C-32 -58 -24 -66 -26 -84C-18 -80 -14 -76 -12 -70C-12 -86 0 -92 -2 -112C14 -102 20 -88 18 -74C24 -76 26 -82 28 -88C38 -72 36 -58 36 -42C34 -22 20 -14 2 -14C-14 -14 -28 -22 -30 -42Z
      patch heart M-18 -40C-18 -54 -8 -58 -6 -66C0 -62 4 -68 6 -80C14 -68 28 -58 28 -40C26 -26 16 -20 5 -20C-8 -20 -17 -26 -18 -40Z
      ${face(6, -45, 10, 0.7)}
      shape bronze M-24 -24Q3 -14 30 -24L26 -12Q3 -2 -20 -12Z
      oval #4FB09C 3 -12 5
    arm_near: body -22 -38
      oval main -27 -35 8 7`,
  },
} satisfies Record<string, Animal>;
