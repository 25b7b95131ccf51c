import { UISoundType as Sound } from "../../../../src/CorePackage/Consts/UISoundType";
import { rowsFromFeatures } from "../../../rowsFromFeatures";
import { table } from "../../../table";
import { MUSIC, type MusicRow } from "../musicRows";

/** The same sound effect isn't repeated within this many milliseconds. */
const PAUSE = 60;
/** For a sound that is repeated while a button is held. */
const LONG_PAUSE = 150;

const files: [sound: Sound, file: string, volume?: number, pause?: number][] = [
  [Sound.Click_Up_Success, "ui/success", 100, LONG_PAUSE],
  [Sound.Click_Up_Fail, "ui/fail"],
  [Sound.Task_Complete, "ui/task"],
  [Sound.Battle_Boss_Start, "ui/boss"],
  [Sound.Collect_Res, "ui/collect"],
  [Sound.DrawCard_Equip, "ui/drawEquip"],
  [Sound.DrawCard_Pet, "ui/drawPet"],
  [Sound.DrawCard_Skill, "ui/drawSkill"],
  [Sound.Open_View_1, "ui/open", 60],
  [Sound.Close_View_1, "ui/close", 60],
  [Sound.Fight_Point_Add, "ui/power"],
  [Sound.Mine_halfBroke, "mine/crack"],
  [Sound.Mine_broke, "mine/broke"],
  [Sound.Mine_doMine, "mine/dig"],
  [Sound.Mine_rocket, "mine/rocket"],
  [Sound.Mine_bome, "mine/bomb"],
  [Sound.UI_click, "ui/tap", 60],
  [Sound.music_yinxiao_1, "ui/forge1"],
  [Sound.music_yinxiao_2, "ui/forge2"],
  [Sound.music_yinxiao_3, "ui/forge3"],
  [Sound.music_yinxiao_4, "ui/forge4"],
  [Sound.music_muyu_1, "ui/woodfish1"],
  [Sound.music_muyu_2, "ui/woodfish2"],
  [Sound.music_muyu_3, "ui/woodfish3"],
  [Sound.music_muyu_4, "ui/woodfish4"],
];

/** Percent. */
const MUSIC_VOLUME = 75;

export const t_sound = table({
  key: "id",
  rows: [
    ...files.map(([id, file, volume = 100, interval = PAUSE]) => ({
      id: id as number,
      soundPath: `Sound/${file}.wav`,
      volume,
      loop: 0,
      interval,
    })),
    ...Object.entries(MUSIC).map(([name, id]) => ({
      id: id as number,
      soundPath: `Sound/bgm/${name}.mp3`,
      volume: MUSIC_VOLUME,
      loop: 1,
      interval: 0,
    })),
  ],
});

/**
 * The music of screens that have their own, and of long boss fights on the home screen ("ChapterBoss"). It continues in
 * other windows that open above.
 */
export const t_Bgm = table({
  key: "view",
  refers: { music: "t_sound" },
  rows: await rowsFromFeatures<MusicRow>("t_Bgm"),
});
