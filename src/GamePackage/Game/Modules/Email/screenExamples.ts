/*
 * Prepares mailboxes for examples of the mail windows. The `before` steps post mails by command,
 * and the `open` steps go through the mailbox to a single mail.
 */
import { ModelManager } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

/** `kinds`: 1 for two mails with gifts, 2 for one with text, 3 for one with both. 4 deletes all mails. */
async function post(client: ClientDriver, ...kinds: number[]) {
  for (const kind of kinds) await client.command("Mail", kind);
}

async function read(client: ClientDriver, row: number) {
  await client.open("EmailView");
  // The list is loaded after the window opens, so there is no row to tap before this.
  await client.until(() => ModelManager.EmailModel.mailList.length > 0);
  await client.wait(0.5);
  await client.tap("EmailView", `emailWin.emailList.${row}.btn_read`);
}

/**
 * By the numbers above, `1, 1, 2, 2, 3, 3` posts eight mails, and `4, 2` leaves one text mail as
 * row 0.
 */
export default {
  EmailView: { before: (client) => post(client, 1, 2, 3) },
  "EmailView:many": { before: (client) => post(client, 1, 1, 2, 2, 3, 3) },
  "EmailView:claimed": {
    before: async (client) => {
      await post(client, 1, 2, 3);
      await client.request("Mail_OneKeyExtract", { page: 1 });
      await client.goHome();
    },
  },
  "EmailView:empty": { before: (client) => post(client, 4) },
  EmailContentView: { player: "fresh", open: (client) => read(client, 0) },
  "EmailContentView:words": { before: (client) => post(client, 4, 2), open: (client) => read(client, 0) },
} satisfies Examples;
