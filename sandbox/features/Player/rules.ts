import {
  increaseCounter,
  looksIdentical,
  moneyAmount,
  type Player,
  pay,
  randomPlayerName,
  refuse,
  repeatableDice,
  requireValidName,
  rules,
  SexType,
  startingChapter,
  storedState,
} from "#rules";
import {
  headPictureOf,
  MAX_PLAYER_NAME_LENGTH,
} from "../../../src/GamePackage/Game/Modules/Player/sharedWithServer";
import { foldLookalikes, removeUntypable } from "../../../src/GamePackage/Game/Utils/typedTextRules";
import { showBody } from "../Career/careerAndBody";

/** Male, female, not specified. */
const SEXES = [1, 2, 3];
/** `type` of a video that was watched to the end. */
const WATCHED = 2;
const MAX_NICKNAME_LENGTH = 32;
const UPLOADED_HEAD = /^[0-9a-f]{32}\.jpg$/;

const playerState = storedState("Player", () => ({
  head: "0",
  sex: 0,
  renameTimes: 0,
  modifySexTimes: 0,
  cityId: 0,
  province: 0,
}));

const isTaken = ({ id, realm }: Player, name: string) =>
  realm.players.some((other) => other.id !== id && looksIdentical(other.name, name));

function takeName(player: Player, requestedName: string) {
  const name = requireValidName(requestedName, MAX_PLAYER_NAME_LENGTH, {
    empty: "Rename_NotInPut",
    tooLong: "Rename_NameTooLong",
  });
  if (isTaken(player, name)) refuse("Rename_NameHasExist");
  player.name = name;
}

export default rules({
  Login_PlayerData: (player) => ({ ...playerState(player) }),

  /** Names ready-made players, so that they can be told apart. The tester can still choose another name. */
  newPlayer(player) {
    if (!startingChapter(player)) return;
    const sex = player.id % 2 === 0 ? SexType.Female : SexType.Male;
    const random = repeatableDice(player, "name");
    do player.name = randomPlayerName(sex, random);
    while (isTaken(player, player.name));
    playerState(player).sex = sex;
  },

  Player_SetCityInfo(player, { cityId, province }) {
    if (!player.row("t_provinces", province)[cityId]) refuse("ParamError");
    Object.assign(playerState(player), { cityId, province });
    return {};
  },

  /**
   * From the player's platform account. If the player has chosen a name before, the platform's name uses up the free
   * change of name; after that only the picture is taken over.
   */
  Player_SetPlayerInfo(player, { name: nickname = "", head = "" }) {
    // A platform's nickname may contain invisible characters, for example inside an emoji, or nothing else.
    const typable = removeUntypable(nickname);
    const name = foldLookalikes(typable) ? requireValidName(typable, MAX_NICKNAME_LENGTH) : player.name;
    if (!UPLOADED_HEAD.test(head)) refuse("ParamError");
    const state = playerState(player);
    state.head = head;
    if (name !== player.name && state.renameTimes <= 1 && !isTaken(player, name)) {
      player.name = name;
      if (state.renameTimes === 1) state.renameTimes++;
    }
    return { name: player.name };
  },

  Player_SetFirstName(player, { name = "", sex }) {
    const state = playerState(player);
    if (state.renameTimes > 0 || !SEXES.includes(sex)) refuse("ParamError");
    takeName(player, name);
    Object.assign(state, { sex, renameTimes: 1 });
    showBody(player);
    return {};
  },

  Player_Rename(player, { name = "" }) {
    const state = playerState(player);
    if (name === player.name) refuse("ParamError");
    takeName(player, name);
    // The name that a new player chooses counts as the first change. The second is free, too.
    if (state.renameTimes > 1)
      pay(player, [moneyAmount("Diamond", player.row("t_const", "ReName").value ?? 0)], "Player_Rename");
    return { renameTimes: ++state.renameTimes };
  },

  Player_ModifySex(player, { sex }) {
    const state = playerState(player);
    const constant = (name: string) => player.row("t_const", name).value ?? 0;
    if (!SEXES.includes(sex) || sex === state.sex) refuse("ParamError");
    if (state.modifySexTimes >= constant("ModifySexFreeTimes"))
      pay(player, [moneyAmount("Diamond", constant("ModifySexCost"))], "Player_ModifySex");
    state.sex = sex;
    showBody(player);
    increaseCounter(player, "SexModifyTimes");
    return { modifySexTimes: ++state.modifySexTimes };
  },

  Player_ViewAdvert(player, { type }) {
    if (type === WATCHED) increaseCounter(player, "AdvertCount");
    return {};
  },

  Player_WeChatShare(player) {
    increaseCounter(player, "WeChatShare");
    return {};
  },

  // The sandbox has no platform that could send messages to the player.
  Player_WeChatSubscribe: () => ({}),

  measures: { SexChange: (player) => playerState(player).sex },

  shortProfile(player) {
    if (player.isBot) return {};
    const { head, sex } = playerState(player);
    return { head: headPictureOf(head, sex), sex };
  },
});
