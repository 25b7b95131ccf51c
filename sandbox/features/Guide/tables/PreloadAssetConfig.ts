/**
 * Paths have no file extension, because packages and skeletons consist of several files. The client loads them two
 * guides ahead.
 */
const filesByGuide = {
  firstGuide: ["Spine/UI/kuang_texiao", "Spine/UI/p7_zhangbei_chuandai", "Spine/UI/zlts_texiao"],
  // The female hero's figure is needed as soon as a new player has chosen a name and the female sex.
  firstTask: ["Spine/role/nvxia", "Icon/money/money3", "Sound/ui/task"],
  attackUpgrade: ["Spine/UI/juese_shengji", "Spine/UI/jingmai_texiao"],
  firstSellEquip: ["Sound/ui/triumph", "uikit_ver/Player", "uikit_ver/Email", "Spine/UI/p7_wanjia_shengji"],
  skillLock: [
    "uikit_ver/Summon",
    "Spine/UI/p7_zhaohuan",
    "Spine/UI/p7_zhaohuantongban",
    "Spine/UI/duanzhao_texiao",
    "UI/Summon/bg_2",
    "UI/Summon/bg_3",
    "UI/Summon/bg_4",
    "uikit_ver/PlayerRole",
    "uikit_ver/SkillEquip",
  ],
  taskGot15: ["uikit_ver/Stove", "Sound/ui/lost"],
  levelUpgrade: ["uikit_ver/MainTask", "UI/Grade/risen", "Spine/UI/p7_touxian_shengji"],
  // The world map follows soon after this guide.
  petLock: ["uikit_ver/Pet", "Sound/ui/drawPet", "uikit_ver/Chapter", "Bg/world_bg"],
};

export default { RecordLevelList: Object.keys(filesByGuide), ...filesByGuide };
