/** The offer comes at its chapters only, not with every login. */
export default [{ name: "IsPushFirstRechargeGift", value: 0 }];
