/** So that the heroes in these lanes can't defend the gate. */
export function weaken({ battleInfo }: Pushes["Team_NotifyStartFight"], lanes: readonly number[]) {
  for (const lane of lanes) {
    const side = battleInfo.battleInfos[lane];
    for (const attr of Object.values(side.attrs)) attr.value = "1";
    Object.assign(side, { pets: {}, skills: {}, collections: {} });
  }
}
