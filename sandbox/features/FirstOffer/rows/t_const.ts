/** The first purchase is offered after certain chapters, not at every login. */
export default [{ name: "IsPushFirstRechargeGift", value: 0 }];
