import { StringUtil } from "#core";
import { DynamicConfigData, displayName, FIRST_CAREER, ModelManager, showFigure, showPlayer } from "#game";
import type { Part } from "#uikit";
import type { Member } from "./TeamCopyModel";

/** What the room and the victory show of a member alike. */
type Plinth = Pick<Part<"TeamCopy/TeamVictor">["ui"], "roleModel" | "petModel"> & {
  plate: { ui: Pick<Part<"TeamCopy/SeatPlate">["ui"], "txt_name" | "txt_level"> };
};

/** Whom a negative id stands for is known to the tables alone. */
function identityOf({ miniPlayer, pet }: Member) {
  const id = miniPlayer.playerId ?? 0;
  if (id >= 0) return { player: miniPlayer, petId: pet?.id };
  return {
    player: ModelManager.PlayerModel.getRobotMiniPlayerByConfig(id),
    petId: DynamicConfigData.t_TeamRobot[id]?.pets[0]?.id,
  };
}

export const memberName = (member: Member) => displayName(identityOf(member).player);

/** What the careers of each line hold in their hand. */
const WEAPONS = ["sword", "fists", "sword", "sabre"];

/** The sign on a member's seal; that of an empty seat is a sword. */
export function memberWeapon(member: Member | undefined) {
  const career = member && identityOf(member).player.career;
  return WEAPONS[DynamicConfigData.t_Career[career ?? FIRST_CAREER]?.type ?? 0];
}

/** An empty seat invites. */
export function drawMember(
  { roleModel, petModel, plate }: Plinth,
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
    // Nobody rides onto a plinth: beside a rider the others would be giants.
    showPlayer(roleModel, { ...ModelManager.RankModel.getRankItem(row), mount: 0 }, scale);
  }
  const pet = t_Pet[petId];
  petModel.visible = !!pet;
  if (pet) showFigure(petModel, `Spine/pet/${pet.model}`, (PET * pet.scale) / 100);
}

const PET = 0.9;
