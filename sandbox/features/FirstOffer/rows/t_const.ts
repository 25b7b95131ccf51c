/** 0: the packs are offered after certain chapters, but not at every login. */
export default [{ name: "IsPushFirstRechargeGift", value: 0 }];
