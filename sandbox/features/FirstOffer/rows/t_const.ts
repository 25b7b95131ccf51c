/** 0: the packs for the first purchase are offered after certain chapters, but not at every login. */
export default [{ name: "IsPushFirstRechargeGift", value: 0 }];
