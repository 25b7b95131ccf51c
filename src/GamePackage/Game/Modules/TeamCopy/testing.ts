/** Makes heroes before the gate, by their lanes, no match for what comes. */
export function weaken({ battleInfo }: Pushes["Team_NotifyStartFight"], lanes: readonly number[]) {
  for (const lane of lanes) {
    const side = battleInfo.battleInfos[lane];
    for (const attr of Object.values(side.attrs)) attr.value = "1";
    Object.assign(side, { pets: {}, skills: {}, collections: {} });
  }
}
