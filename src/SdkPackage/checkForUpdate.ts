import { host } from "#host";

/** Asks the player to restart if WeChat has downloaded a new version of the mini-game. */
export function checkForUpdate() {
  const { app, kind } = host;
  if (kind !== "wechat" || !app?.showModal) return;
  const ask = (title: string, content: string, onConfirm?: () => void) =>
    app.showModal!({ title, content, success: ({ confirm }) => confirm && onConfirm?.() });
  const updates = app.getUpdateManager?.();
  if (!updates) {
    ask("提示", "当前微信版本过低，无法使用该功能，请升级到最新微信版本后重试。");
    return;
  }
  updates.onCheckForUpdate(({ hasUpdate }) => {
    if (!hasUpdate) return;
    updates.onUpdateReady(() =>
      ask("更新提示", "新版本已经准备好，是否重启应用？", () => updates.applyUpdate()),
    );
    updates.onUpdateFailed(() =>
      ask("已经有新版本了哟~", "新版本已经上线啦~，请您删除当前小程序，重新搜索打开哟~"),
    );
  });
}
