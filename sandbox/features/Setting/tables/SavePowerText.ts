import { table } from "../../../table";

/** About the player's herb garden. */
export default table({
  key: "id",
  rows: [
    ["庄园里静悄悄的", "花果正趁着月色生长"],
    ["地里刚浇过水", "再等一会儿便可收获"],
    ["看园的小童睡着了", "当心有人来偷花果"],
  ].map(([text1, text2], i) => ({ id: i + 1, text1, text2 })),
});
