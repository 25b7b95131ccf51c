export default {
  "SpeedPrivilegeView:early": { player: "tenMinutes" },
  "SpeedPrivilegeView:video": {
    player: "oneHourSpeed",
    before: (client) => client.ask("Activity_SpeedPrivilege_GetSpeedUp", {}),
  },
} satisfies Examples;
