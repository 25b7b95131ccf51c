import { table } from "../../../table";

/** Looks of the furnace: skeletons and where they stand. */
const looks = [
  { id: 1001, spine: "ronglu", name: "青铜熔炉", obtain: "初始拥有", module: 0 },
  { id: 1002, spine: "ronglu_kelianzhi", name: "碧玉熔炉", obtain: "首次充值获得", module: 35 },
  { id: 1003, spine: "ronglu_xuantie", name: "玄铁熔炉", obtain: "七日登录获得", module: 41 },
];

export default table({
  key: "id",
  rows: looks.map(({ id, spine, name, obtain, module }) => ({
    id,
    icon: id,
    desc: name,
    obtainDesc: obtain,
    moduleOpenId: module,
    spine,
    spine2: "ronglu_zhuangbei",
    spine3: "ronglu_pinzhi",
    spine4: "ronglu_guang",
    scaleAndPos: [1, 0, 0],
    scale: 100,
    coordinate: [0, 0],
    soundName: "",
  })),
});
