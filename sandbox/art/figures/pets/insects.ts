/*
 * Describes the bee, snail, firefly and moth as moves, colours and a limbs string. Each string
 * calls face once, and since this happens while the module loads, the exported table already holds
 * finished text with the numbers filled in. Names such as wing, lamp and clay are defined in the
 * entry's own colors and then used as the colour word in its limbs, so a key and its uses have to
 * be renamed together. Some of these values are two hex colours joined by > with no space, which
 * keeps them a single word.
 */
import type { Animal } from "../animalFigure";
import { face } from "./face";

/**
 * The face goes into whichever limb carries the head: body for the bee, which has no head limb,
 * and head for the others. The bee's face(21, -51, 9, 0.66) puts eyes at x 12 and 30, cheeks at 6
 * and 36 on y -42, and a mouth from 17 to 25. The snail has the longest chain, head on neck, neck
 * on body, body on puppet, so removing neck would leave head without the limb it names. The moth's
 * big moon-marked shapes are called arm_far and arm_near, so code that goes by limb names sees
 * arms there, not wings.
 */
export const INSECTS = {
  bee: {
    moves: ["hover", "glide", "swoop"],
    colors: { main: "#F8C838", wing: "#FFFFFF>#BFE4F4" },
    limbs: `
    wing_far: body 2 -68
      shape wing M2 -66C-4 -84 4 -102 16 -100C26 -92 18 -74 2 -66Z
    tail: body -32 -46
      shape horn M-30 -52L-48 -43L-30 -39Z
    basket: body 6 -26
      line ink 3 M-4 -28L-5 -16M14 -28L15 -16
      shape #56B04F M0 -16C-4 -24 4 -26 6 -18C10 -26 18 -22 12 -15Z
      shape #C99A5A M-9 -17L19 -17L15 -3L-5 -3Z
      line wood 2 M-6 -10L16 -10
    body: puppet 0 -48
      line ink 3 M20 -70C20 -80 24 -84 30 -86M30 -66C34 -74 40 -76 46 -76
      oval main 31 -86 4
      oval main 47 -76 4
      oval main 4 -48 38 26
      patch #4A2E2A M-8 -72C-16 -58 -16 -38 -8 -24L0 -23C-7 -38 -7 -58 0 -73ZM-24 -64C-29 -54 -29 -42 -24 -32L-17 -27C-23 -40 -23 -56 -17 -69Z
      ${face(21, -51, 9, 0.66)}
    wing_near: body -6 -68
      shape wing M-4 -66C-24 -68 -40 -86 -30 -98C-14 -102 -2 -84 -4 -66Z
      line #8FB8D0 2 M-8 -72L-22 -88`,
  },
  snail: {
    moves: ["breathe", "slither", "bite"],
    colors: { main: "#EED6A0", clay: "#A85A44" },
    limbs: `
    tail: body -36 -6
      shape main M-30 -14C-42 -10 -50 -6 -58 0L-30 0Z
    neck: body 26 -12
      shape main M12 -6C20 -18 20 -30 22 -42L50 -40C50 -20 48 -4 34 0L14 0Z
    head: neck 36 -40
      rod main 3.5 M28 -60L22 -78M44 -60L51 -78
      oval main 22 -80 5
      oval main 51 -80 5
      oval main 37 -47 22 18
      ${face(38, -50, 8, 0.58)}
    body: puppet 0 -10
      shape main M-40 0C-38 -16 20 -20 30 -12C34 -6 34 -2 32 0Z
      shape clay M-36 -28C-54 -30 -52 -48 -62 -56L-52 -60C-44 -54 -44 -46 -34 -46Z
      oval clay -10 -37 30 26
      shape clay-15 M-28 -58C-22 -70 2 -70 8 -58Z
      oval bronze -10 -71 5
      line cream 3 M-26 -32C-30 -54 4 -56 6 -38C6 -22 -16 -22 -16 -35C-16 -42 -6 -42 -6 -36
    hair: body -57 -62
      line #FFFFFF 3.5 M-58 -66C-66 -74 -52 -78 -60 -88`,
  },
  firefly: {
    moves: ["hover", "glide", "swoop"],
    colors: { main: "#3F6470", lamp: "#FFF8B0>#C8E85A", wing: "#FFFFFF>#CFE8DC" },
    limbs: `
    wing_far: body 6 -62
      shape wing M6 -60C-8 -74 -12 -96 0 -100C12 -94 14 -76 6 -60Z
    tail: body -6 -46
      glow #F0FF8A -24 -32 44
      oval lamp -22 -33 24 22
      line #B0B83A 2 M-8 -48C-26 -46 -34 -36 -38 -22M-2 -36C-12 -34 -22 -26 -26 -14
    body: puppet 0 -48
      line ink 3.5 M8 -36L10 -24L16 -22M20 -38L26 -28L32 -28
      oval main 6 -48 19 16
      line bronze 3.5 M-8 -56Q-8 -42 4 -35
    wing_near: body 2 -58
      shape wing M2 -56C-18 -54 -44 -68 -40 -82C-24 -88 -4 -74 2 -56Z
      shape main+10 M6 -58C-6 -52 -24 -56 -30 -64C-18 -72 0 -68 6 -58Z
    head: body 20 -56
      line ink 3 M24 -84C22 -96 28 -102 36 -102M38 -82C42 -92 50 -94 56 -90
      oval lamp 37 -102 4
      oval lamp 57 -89 4
      oval #FFE3C2 30 -65 23 20
      shape #E8583A M7 -62C2 -92 50 -96 53 -70C40 -78 20 -78 7 -62Z
      ${face(31, -64, 8, 0.6)}`,
  },
  moth: {
    moves: ["hover", "glide", "swoop"],
    colors: { main: "#B890E8", deep: "#6A4FB8", moon: "#FFF0B8" },
    limbs: `
    arm_far: body 14 -52
      shape deep M14 -48C34 -48 52 -36 46 -22C42 -16 44 -10 48 -4C28 -8 16 -28 14 -48Z
      shape main-12 M14 -54C22 -84 48 -102 62 -92C70 -70 50 -46 14 -48Z
      patch moon M52 -84C40 -84 36 -68 48 -64C44 -70 46 -80 52 -84Z
      dot moon 36 -30 4
    arm_near: body 2 -52
      shape deep+15 M2 -48C-22 -50 -46 -38 -40 -22C-36 -14 -40 -8 -46 -2C-18 -4 0 -26 2 -48Z
      shape main M2 -54C-10 -88 -42 -106 -58 -94C-68 -68 -40 -44 2 -48Z
      patch moon M-34 -88C-54 -86 -52 -60 -30 -62C-42 -66 -44 -80 -34 -88Z
      dot white -26 -76 2.5
      dot white -16 -62 2
      dot moon -26 -30 5
    body: puppet 8 -46
      shape cream M-1 -52C-6 -36 0 -20 8 -16C18 -22 20 -38 17 -52Z
      line main 2.5 M1 -36Q8 -32 15 -36M3 -27Q8 -24 13 -27
    head: body 10 -52
      rod moon 2.5 M4 -78C2 -90 -4 -96 -10 -98M18 -78C20 -90 26 -96 32 -98
      oval cream 11 -64 21 18
      ${face(12, -66, 8, 0.6)}`,
  },
} satisfies Record<string, Animal>;
