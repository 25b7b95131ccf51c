/*
 * Joins the rows of the masks worn in fights with those of their avatars.
 */
import { maskedAppearances, maskedAvatars } from "../maskedAppearances";

export default [...maskedAppearances, ...maskedAvatars];
