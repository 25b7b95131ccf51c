/*
 * Looks for the player's city in the address text that the backend returns. Only a match reaches
 * `onFound`, while the game server is sent `UNKNOWN_CITY` if there is none.
 */
import { DynamicConfigData } from "#game";
import { PHPUtil, RPCReq } from "#net";

type City = Requests["Player_SetCityInfo"]["request"];

const UNKNOWN_CITY: City = { cityId: 1, province: 35 };

/** Also tells the game server. */
export function findPlayerCity(onFound: (city: City) => void) {
  PHPUtil.checkIp({
    onSuccess({ data }) {
      if (typeof data?.country !== "string") return;
      const city = cityIn(data.country);
      if (city) onFound(city);
      RPCReq.send("Player_SetCityInfo", city ?? UNKNOWN_CITY, () => {});
    },
    onFailed: () => console.log("the backend doesn't say where the player lives"),
  });
}

/**
 * Row 1 of a province supplies the name to look for; provinces without that row are skipped. Then
 * the first city named in the address wins.
 */
function cityIn(address: string): City | undefined {
  const cities = Object.values(DynamicConfigData.t_provinces).find(
    (cities) => cities[1] && address.includes(cities[1].provinces),
  );
  const row = Object.values(cities ?? {}).find(({ city }) => address.includes(city));
  return row && { cityId: row.cityId, province: row.id };
}
