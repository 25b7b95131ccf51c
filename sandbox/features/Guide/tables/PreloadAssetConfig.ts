/**
 * What the windows of each lesson are made of, by the paths of packages, skeletons and pictures without their endings. The
 * client fetches it two lessons ahead.
 */
const lessons = {
  firstGuide: ["Spine/UI/kuang_texiao", "Spine/UI/p7_zhangbei_chuandai", "Spine/UI/zlts_texiao"],
  // Who takes a woman's name is one at once.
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
  // The map of the world comes soon after.
  petLock: ["uikit_ver/Pet", "Sound/ui/drawPet", "uikit_ver/Chapter", "Bg/world_bg"],
};

export default { RecordLevelList: Object.keys(lessons), ...lessons };
