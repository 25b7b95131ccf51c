/** Makes the heroes in these lanes of the team dungeon so weak that they can't defend the gate. */
export function weaken({ battleInfo }: Pushes["Team_NotifyStartFight"], lanes: readonly number[]) {
  for (const lane of lanes) {
    const side = battleInfo.battleInfos[lane];
    for (const attr of Object.values(side.attrs)) attr.value = "1";
    Object.assign(side, { pets: {}, skills: {}, collections: {} });
  }
}
