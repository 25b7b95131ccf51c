/*
 * Takes players' reports and shows them again. Submitting checks the text and the picture and
 * hands the record to `saveSubmission`; listing and marking as read work on `store.state.feedback`
 * directly. `ownerOf` derives the owner in the same way for each action, so a report is found
 * again under the same name or device.
 */
import { formatDateTime } from "../core/time";
import type { Feedback } from "../stateFormat";
import { saveSubmission } from "./saveSubmission";
import { type Params, refuseWeb, type WebAction, WebCode } from "./webAction";

const ANSWER_AFTER_MS = 60_000;

/** First bytes, in hex, of the accepted formats: PNG, JPEG, GIF, WebP, BMP; AVIF and HEIC. */
const PICTURE = /^(89504e47|ffd8ff|47494638|52494646|424d|.{8}66747970)/;

export const feedbackActions: Record<string, WebAction> = {
  async feedBack({ title, content, ...params }, context) {
    const { store, upload } = context;
    if (!title || !content) refuseWeb(WebCode.BadParameter, "标题与内容不可为空");
    if (upload && !isPicture(upload)) refuseWeb(WebCode.BadParameter, "图片格式错误");
    // An empty list gives 1, a last id of 7 gives 8. `saveSubmission` adds the record before its
    // first `await`, so two simultaneous submissions can't get the same id.
    const id = (store.state.feedback.at(-1)?.id ?? 0) + 1;
    const owner = ownerOf(params);
    await saveSubmission(
      "feedback",
      { id, owner, title, content, isRead: false, hasPicture: upload !== undefined },
      context,
    );
    return {};
  },

  feedBackMy(params, { store, world }) {
    // No answer is stored: a report counts as answered once it is 60 seconds old, and `recordOf`
    // then adds a fixed text.
    const isAnswered = ({ createdAt }: Feedback) => world.now() - createdAt >= ANSWER_AFTER_MS;
    const own = store.state.feedback.filter(({ owner }) => owner !== "" && owner === ownerOf(params));
    const records = (wanted: boolean) =>
      Object.fromEntries(
        own.filter((one) => isAnswered(one) === wanted).map((one) => [one.id, recordOf(one, wanted)]),
      );
    return { data: { no_reply: records(false), has_reply: records(true) } };
  },

  feedBackUpdate({ id, ...params }, { store }) {
    const owner = ownerOf(params);
    const report = store.state.feedback.find((one) => one.id === Number(id) && one.owner === owner);
    if (!report) return refuseWeb(WebCode.BadParameter, "反馈不存在");
    report.isRead = true;
    store.scheduleSave();
    return {};
  },
};

/** Empty if the client knows no account yet and the report has a picture: then it sends no `deviceId`. */
function ownerOf({ username, deviceId }: Params) {
  return username || deviceId || "";
}

function recordOf({ id, title, content, createdAt, isRead }: Feedback, isAnswered: boolean) {
  return {
    id,
    title,
    content,
    create_time: formatDateTime(createdAt),
    read: Number(isRead),
    rep_flag: Number(isAnswered),
    rep_content: isAnswered ? JSON.stringify(["来信已经读过，也记下了，多谢少侠提醒。"]) : "",
  };
}

function isPicture(file: Uint8Array) {
  // Eight bytes give 16 hex digits, just enough for the longest pattern, which skips four bytes
  // and compares four.
  return PICTURE.test(Buffer.from(file.subarray(0, 8)).toString("hex"));
}
