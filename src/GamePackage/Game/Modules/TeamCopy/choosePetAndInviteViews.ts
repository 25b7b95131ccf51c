/*
 * Lets the player pick the pet for the team fight and invite friends to the team, in two popup
 * windows. Both fill a list when they open and act on the team through TeamCopyModel: a chosen pet
 * goes to reqSetPet, and an invitation is handed to the chat. Events from outside then close the
 * pet window or redraw the friends.
 */
import { LayerDepth, ViewManager } from "#core";
import {
  BigNumUtil,
  BindManager,
  ChatTypeI,
  DynamicConfigData,
  displayName,
  fitWindowToList,
  GameResType,
  KEEP_OPENER_VISIBLE,
  MathUtil,
  ModelManager,
  ModuleId,
  ModuleUtil,
  RelationshipType,
  showFragmentBar,
  showPlayerHead,
  windowOf,
} from "#game";
import { PrivateChatType } from "../Chat/PrivateChatType";

export class TeamPetChangeView extends windowOf("TeamCopy/TeamPetChangeView") {
  declare _args: { selectId: number };
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { list_pet, btn_equip } = this.ui;
    const { PetModel } = ModelManager;
    // Built from the same source as the rows, so a row's index also finds its pet in the upgrade
    // window.
    const petList = this.pets.map(({ id }) => ({ id }));
    list_pet.setArrow({ bottomArrowp: this.ui.more });
    list_pet.fill(this.pets, (row, pet, index) => {
      const { itemCell, level, pg_bar } = row.ui;
      const petLevel = PetModel.levelOf(pet.id);
      row.setPages({ stateCtrl: pet.id === this._args.selectId ? "chosen" : "free" });
      const cell = BindManager.bindItemCell(itemCell);
      cell.setData(pet.itemId, GameResType.Item, 1);
      cell.setNoAmount(true);
      level.text = `Lv.${petLevel}`;
      showFragmentBar(pg_bar, PetModel, pet, petLevel);
      row.addClickListener(() =>
        ViewManager.open("PetUpgradeView", {
          index,
          petList,
          // Only sends the request; this window stays open until PetEquip_Success arrives.
          onChosen: (petId) => ModelManager.TeamCopyModel.reqSetPet(petId),
          ...KEEP_OPENER_VISIBLE,
        }),
      );
    });
    btn_equip.addClickListener(() => this.takeStrongest());
  }

  /**
   * Pets of level 0 are left out. Each read gives a new array, so takeStrongest can sort it in
   * place without reordering the configuration.
   */
  private get pets() {
    const { PetModel } = ModelManager;
    return Object.values(DynamicConfigData.t_Pet).filter(({ id }) => PetModel.levelOf(id) > 0);
  }

  /**
   * The higher attribute wins, then the higher quality, then the lower id: of two otherwise equal
   * pets 3 and 7, it takes 3. Without any pet no request is sent, but the window still closes.
   */
  private takeStrongest() {
    const { PetModel, TeamCopyModel } = ModelManager;
    const [best] = this.pets.sort(
      (a, b) =>
        BigNumUtil.BigNumCompare(PetModel.getPetAttr1(b.id), PetModel.getPetAttr1(a.id)) ||
        b.quality - a.quality ||
        a.id - b.id,
    );
    if (best) TeamCopyModel.reqSetPet(best.id);
    this.closeView();
  }

  PetEquip_Success() {
    this.closeView();
  }
}

/** The invite button opens a private chat, which sends the invitation by itself. */
export class InviteFriendView extends windowOf("TeamCopy/InviteFriendView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    this.ui.playerList.setArrow({ bottomArrowp: this.ui.more });
    // The friends already known are drawn right away, and the list is drawn again when the update
    // event arrives.
    ModelManager.FriendModel.reqFriendInfo();
    this.friend_updatList("", RelationshipType.Friend);
  }

  friend_updatList(_event: string, kind: RelationshipType) {
    if (kind !== RelationshipType.Friend) return;
    const { playerList, nobody } = this.ui;
    const all = Object.values(ModelManager.FriendModel.getPlayerDic(kind));
    // Drops friends who are offline and entries without player data.
    const friends = all.flatMap(({ playerInfo }) => (playerInfo?.onlineFlag ? [playerInfo] : []));
    // An empty list counts as "nobody" only once it has loaded; otherwise the notice would show
    // while the answer is still on its way.
    nobody.visible = friends.length === 0 && ModelManager.FriendModel.isListLoaded(kind);
    playerList.fill(friends, (row, friend) => {
      const { name, playerId, serverId } = friend;
      showPlayerHead(row.ui.head, { head: friend.head, miniPlayer: friend });
      row.ui.txt_name.text = displayName(friend);
      row.ui.combat.text = MathUtil.toShortBigStr(friend.combat ?? "0", 2);
      row.ui.btn_invite.addClickListener(() => {
        ModuleUtil.openModule(ModuleId.Chat, true, {
          curChannel: ChatTypeI.PrivateChat,
          privateChatTab: { name, serverId, playerId, tabIndex: PrivateChatType.k_chat_content },
          shareTeam: ModelManager.TeamCopyModel.invitation,
        });
        this.closeView();
      });
    });
    fitWindowToList(playerList);
  }
}
