/** The lightning marten from the animals' den. */
import { draw } from "./figureNotation";

/**
 * Shared by the whole animal and the face alone, so it uses the coordinates of the leaping body,
 * where the face spans roughly x 78 to 168. `martenFace` moves it by -123 and 8, which brings the
 * point 123 -8 to the origin; if the head is shifted here, that translation must follow. The ears
 * come first so that the skull covers their bases, and the eyes, nose and cheeks come last to lie
 * on top of the fur patches. In `marten` the whole text is inserted after the body and legs, which
 * puts the head in front of them.
 */
const HEAD = `
  shape #F6C24A M88 -34C78 -58 88 -70 100 -72C108 -66 112 -58 114 -50ZM132 -44C142 -66 158 -66 166 -58C168 -46 160 -34 152 -26Z
  patch #FFB0B0 M94 -46C88 -58 94 -64 100 -64C104 -60 106 -54 106 -50ZM142 -42C148 -56 156 -58 160 -54C160 -46 156 -38 150 -34Z
  shape #F6C24A M78 -14C76 -46 108 -60 136 -48C164 -38 176 -10 164 14C156 34 140 48 124 48C104 44 82 18 78 -14Z
  patch #FFF3D0 M96 8C104 -4 116 0 122 8C134 0 148 4 154 14C148 32 136 44 124 44C112 40 100 26 96 8Z
  patch #8A5AE0 M110 -50L132 -34L120 -32L134 -14L108 -28L118 -34Z
  eye ink 104 -4 1.1
  eye ink 148 2 1.1
  oval #3A2220 126 20 7 5
  line ink 3 M126 26Q124 34 116 34M126 26Q130 36 138 34
  dot #F0705A/60 94 12 7 5
  dot #F0705A/60 156 18 6 5`;

/** The lightning marten in mid-leap, about 400 wide. (0, 0) is in the middle of its body, without the tail. */
export const marten = () =>
  draw(`
  shape #FFE9A0 M-96 -66C-150 -120 -210 -110 -226 -170C-236 -210 -214 -240 -190 -246C-196 -220 -180 -214 -170 -222C-160 -204 -150 -200 -138 -206C-136 -180 -120 -176 -110 -180C-110 -140 -84 -110 -66 -96Z
  patch #8A5AE0 M-222 -186C-226 -214 -212 -236 -194 -242C-198 -220 -184 -214 -172 -220C-176 -200 -196 -190 -222 -186Z
  patch #FFFFFF M-178 -150L-150 -172L-152 -150L-124 -158L-156 -126L-152 -144Z
  rod #D89A34 23 M-74 -34C-104 -30 -126 -12 -142 14
  rod #D89A34 23 M84 20C104 44 112 70 112 100
  shape #F6C24A M-100 -58C-92 -104 -40 -116 10 -96C56 -78 92 -44 116 -2C112 26 90 40 64 34C30 4 -6 -12 -40 -14C-70 -14 -96 -30 -100 -58Z
  patch #FFF3D0 M-60 -20C-20 -28 40 -6 84 34C66 38 50 26 30 10C4 -8 -26 -14 -50 -14Z
  patch #8A5AE0 M-64 -96L-30 -84L-42 -74L-8 -62L-50 -64L-40 -76ZM8 -84L40 -62L26 -58L54 -34L14 -50L26 -60Z
  rod #E8B244 25 M-44 -24C-72 -10 -92 12 -104 42
  line #FFF3D0 18 M-101 34L-104 42
  rod #E8B244 25 M56 12C68 40 70 68 64 100
  line #FFF3D0 18 M65 90L64 100
  ${HEAD}`);

/** The lightning marten's face alone, drawn around its centre. */
export const martenFace = () => `<g transform="translate(-123 8)">${draw(HEAD)}</g>`;
