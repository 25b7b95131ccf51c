import { StringUtil } from "#core";
import {
  DynamicConfigData,
  displayName,
  FIRST_CAREER,
  ModelManager,
  playerRow,
  showFigure,
  showPlayer,
} from "#game";
import type { Part } from "#uikit";
import type { Member } from "./TeamCopyModel";

/** In the team's window and in the fight's result. */
type MemberParts = Pick<Part<"TeamCopy/TeamVictor">["ui"], "roleModel" | "petModel"> & {
  plate: { ui: Pick<Part<"TeamCopy/SeatPlate">["ui"], "txt_name" | "txt_level"> };
};

/** A member with a negative id is a row of `t_TeamRobot`, which has all their data. */
function identityOf({ miniPlayer, pet }: Member) {
  const id = miniPlayer.playerId ?? 0;
  if (id >= 0) return { player: miniPlayer, petId: pet?.id };
  return {
    player: ModelManager.PlayerModel.getRobotMiniPlayerByConfig(id),
    petId: DynamicConfigData.t_TeamRobot[id]?.pets[0]?.id,
  };
}

export const memberName = (member: Member) => displayName(identityOf(member).player);

const WEAPONS = ["sword", "fists", "sword", "sabre"];

/** For the member's seal in the gate. An empty seat has a sword. */
export function memberWeapon(member: Member | undefined) {
  const career = member && identityOf(member).player.career;
  return WEAPONS[DynamicConfigData.t_Career[career ?? FIRST_CAREER]?.type ?? 0];
}

/** An empty seat shows an invitation. */
export function drawMember(
  { roleModel, petModel, plate }: MemberParts,
  member: Member | undefined,
  scale: number,
) {
  const { Desc, t_Pet } = DynamicConfigData;
  const { player, petId = 0 } = member ? identityOf(member) : { player: undefined };
  const { txt_name, txt_level } = plate.ui;
  txt_name.text = player ? displayName(player) : Desc.Team_Copy_Name_Tips;
  txt_level.text = player
    ? StringUtil.format(Desc.summon_level2, player.level ?? 1)
    : Desc.Team_Copy_Level_Tips;
  roleModel.visible = !!player;
  if (player) {
    const row = { id: player.playerId ?? 0, miniPlayer: player, model: player.career };
    // Without the mount: the figure is scaled to fit, so a rider would be much smaller than the others.
    showPlayer(roleModel, { ...playerRow(row), mount: 0 }, scale);
  }
  const pet = t_Pet[petId];
  petModel.visible = !!pet;
  if (pet) showFigure(petModel, `Spine/pet/${pet.model}`, (PET_SCALE * pet.scale) / 100);
}

const PET_SCALE = 0.9;
