/**
 * Draws a mirrored face around x: eyes reach away, cheeks 6 further out, and a mouth of fixed
 * width.
 */
export const face = (x: number, y: number, reach = 11, size = 0.7) => `
      dot #F0705A/45 ${x - reach - 6} ${y + 9} 5 3.2
      dot #F0705A/45 ${x + reach + 6} ${y + 9} 5 3.2
      eye ink ${x - reach} ${y} ${size}
      eye ink ${x + reach} ${y} ${size}
      line ink 2.5 M${x - 4} ${y + 9}Q${x} ${y + 13} ${x + 4} ${y + 9}`;
