export { selectBuy as t_SelectBuy, selectBuyItems as t_SelectBuyItem } from "../pedlarPacks";
