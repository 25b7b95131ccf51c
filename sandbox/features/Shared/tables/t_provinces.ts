import { byTwoColumns } from "../../../table";

/** With their larger cities, spelled as in the location text that the backend returns for an IP address. */
const provinces = `
  北京 北京
  天津 天津
  河北 石家庄 唐山 保定
  山西 太原 大同
  内蒙古 呼和浩特 包头
  辽宁 沈阳 大连
  吉林 长春 吉林
  黑龙江 哈尔滨 大庆
  上海 上海
  江苏 南京 苏州 无锡 徐州
  浙江 杭州 宁波 温州
  安徽 合肥 芜湖
  福建 福州 厦门 泉州
  江西 南昌 赣州
  山东 济南 青岛 烟台
  河南 郑州 洛阳 开封
  湖北 武汉 宜昌 襄阳
  湖南 长沙 岳阳
  广东 广州 深圳 东莞 佛山
  广西 南宁 桂林
  海南 海口 三亚
  重庆 重庆
  四川 成都 绵阳 乐山
  贵州 贵阳 遵义
  云南 昆明 大理 丽江
  西藏 拉萨
  陕西 西安 咸阳
  甘肃 兰州 敦煌
  青海 西宁
  宁夏 银川
  新疆 乌鲁木齐 喀什
  台湾 台北 高雄
  香港 香港
  澳门 澳门
  江湖 江湖
`;

/** The last province is for players whose location is unknown. */
export default byTwoColumns(
  provinces
    .trim()
    .split("\n")
    .flatMap((line, i) => {
      const [province, ...cities] = line.trim().split(" ");
      return cities.map((city, k) => ({ id: i + 1, cityId: k + 1, provinces: province, city }));
    }),
  "id",
  "cityId",
);
