import { LoginDesc } from "./LoginDesc";
import { type ServerRecord, ServerStatus } from "./servers";

type Light = "smooth" | "full" | "fresh" | "closed";

export function serverStatusOf({ health }: ServerRecord): { light: Light; text: string } {
  switch (health) {
    case ServerStatus.Full:
    case ServerStatus.OldFull:
      return { light: "full", text: LoginDesc.login_full };
    case ServerStatus.New:
      return { light: "fresh", text: LoginDesc.login_new };
    case ServerStatus.Maintenance:
      return { light: "closed", text: LoginDesc.login_maintenance };
    case ServerStatus.OpeningSoon:
      return { light: "closed", text: LoginDesc.login_soon };
    default:
      return { light: "smooth", text: LoginDesc.login_smooth };
  }
}

export const serverNameOf = ({ server_id, name }: ServerRecord) =>
  `${server_id}${LoginDesc.Login_desc3}${name}`;

export function serverRefusalOf({ health, roleInfo }: ServerRecord) {
  if (health === ServerStatus.Maintenance) return LoginDesc.login_nettips4;
  if (health === ServerStatus.OpeningSoon) return LoginDesc.login_nettips8;
  if ((health === ServerStatus.Full || health === ServerStatus.OldFull) && !roleInfo)
    return LoginDesc.login_nettips5;
  return "";
}
