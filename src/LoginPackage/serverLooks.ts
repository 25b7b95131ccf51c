import { LoginDesc } from "./LoginDesc";
import { Health, type ServerRecord } from "./servers";

type Light = "smooth" | "full" | "fresh" | "closed";

/** How a server's state is shown: a light, and the word for it. */
export function stateOf({ health }: ServerRecord): { light: Light; word: string } {
  switch (health) {
    case Health.Full:
    case Health.OldFull:
      return { light: "full", word: LoginDesc.login_full };
    case Health.New:
      return { light: "fresh", word: LoginDesc.login_new };
    case Health.Maintenance:
      return { light: "closed", word: LoginDesc.login_maintenance };
    case Health.OpeningSoon:
      return { light: "closed", word: LoginDesc.login_soon };
    default:
      return { light: "smooth", word: LoginDesc.login_smooth };
  }
}

export const nameOf = ({ server_id, name }: ServerRecord) => `${server_id}${LoginDesc.Login_desc3}${name}`;

/** Why a server lets this account not in, if so. */
export function refusalOf({ health, roleInfo }: ServerRecord) {
  if (health === Health.Maintenance) return LoginDesc.login_nettips4;
  if (health === Health.OpeningSoon) return LoginDesc.login_nettips8;
  if ((health === Health.Full || health === Health.OldFull) && !roleInfo) return LoginDesc.login_nettips5;
  return "";
}
