import { type Figure, figure } from "./figure";
import { cycle, wave } from "./motion";
import { read } from "./notation";

/** The banner of a contract, planted in the ground. */
export const banner = (): Figure =>
  figure(
    read(`
    shadow: root 0 0
      dot ink/28 0 0 40 8
    pole: root 0 0
      rod wood 7 M0 0L0 -236
      oval #FFE19A 0 -240 9
    tail: pole 4 -222
      shape #D5452D M4 -226C40 -238 70 -212 112 -226L100 -184L114 -146C74 -132 42 -158 4 -146Z
      line #FFE19A 4 M16 -214C44 -222 66 -202 94 -210M16 -158C44 -166 66 -146 94 -154
      oval #FFE19A 54 -186 13`),
    { stand: cycle(2.4, { tail: [wave(0, 4), 0, 0, wave(0.98, 0.03, 0.2)] }) },
  );
