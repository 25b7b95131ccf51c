/*
 * Answers a request for another player's profile by rearranging it into the client's panel format.
 * Nothing is stored.
 */
import { AppearanceType, BagType, GameResType, type Player, profileOf, rules } from "#rules";

export default rules({
  Player_GetPlayerPanelInfos({ world }, { playerId }) {
    // The id alone selects the player; the request's `serverId` isn't read. If nobody is found,
    // `panelData` stays undefined.
    const other = world.player(playerId);
    return { panelData: other && panelOf(other) };
  },
});

/**
 * `baseInfo` and `miniPlayer` are the same object as the profile, so a change to one would show in
 * both.
 */
function panelOf(player: Player): Records["PlayerPanelData"] {
  const profile = profileOf(player);
  const { useAppearance, career, stage, manorOpen, parkingOpen } = profile;
  return {
    useAppearance,
    career,
    stage,
    manorOpen,
    parkingOpen,
    baseInfo: profile,
    miniPlayer: profile,
    attrs: Object.values(profile.attrs),
    equips: profile.wearEquip,
    collectionEquip: profile.collectionEquip,
    warriorSpiritEquip: profile.warriorSpiritEquip,
    ...wornMagic(profile),
    mount: useAppearance?.[AppearanceType.Mount]?.useId,
    hiddenWeapon: useAppearance?.[AppearanceType.Artifact]?.useId,
  };
}

/** In the client's format, each slot refers to an item in a bag. The slot's number serves as the item's id. */
function wornMagic({ godEquip = {} }: Records["PlayerProfile"]) {
  // Slot 3, for example, gets `wearItemId: 3` and finds its item under `items[3]`. Without
  // equipment both records stay empty.
  const holeDatas: Record<number, Records["GodEquipSlot"]> = {};
  const items: Record<number, Records["PItem_Item"]> = {};
  for (const { type, strengthenLv, code, specialData } of Object.values(godEquip)) {
    holeDatas[type] = { type, strengthenLv, wearItemId: type };
    items[type] = { id: type, type: GameResType.Item, code, amount: 1, specialData };
  }
  const bag = BagType.GodEquipEquiped;
  return { godEquip: { holeDatas }, bagInfos: { [bag]: { type: bag, items } } };
}
