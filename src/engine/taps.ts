let isWithin = false;

/** What runs now was started by a tap that has just ended, and neither by a timer or the server nor by a held finger. */
export const isWithinTap = () => isWithin;

export const withinTap = (deed: () => void) => run(true, deed);

/** For what each of several quick taps is to do anew. */
export const asIfUntapped = (deed: () => void) => run(false, deed);

function run(within: boolean, deed: () => void) {
  const before = isWithin;
  isWithin = within;
  try {
    deed();
  } finally {
    isWithin = before;
  }
}
