/*
 * Sends problem reports to the backend and keeps the list fetched for the current account. A
 * successful fetch replaces the list and announces it with two events. Sending doesn't change the
 * list, so the caller has to fetch again afterwards, whereas marking a reply as read does so by
 * itself.
 */
import { BaseModel, Dispatcher, FileCacheManager, RollTipsUtil } from "#core";
import { PHPUtil, type WebReply } from "#net";
import { FileDataType } from "./FileDataType";
import { LoginDesc } from "./LoginDesc";

/** A problem report as stored by the backend. */
export interface Feedback {
  id: number;
  title: string;
  content: string;
  /** For example "2024-05-06 10:00:00". */
  create_time: string;
  read: number;
  /** 1 if customer service has replied. */
  rep_flag: number;
  /** A JSON list of texts; empty if there are none. */
  rep_content: string;
}

export interface FeedbackDraft {
  contact: string;
  phone: string;
  title: string;
  content: string;
  picture?: Uint8Array;
}

const TOO_LARGE = 413;

/** Problem reports that the player has sent to customer service. */
export class ServiceCommitModel extends BaseModel {
  /** Newest first. */
  feedbackList: Feedback[] = [];
  /**
   * The account for which the list was last requested.
   */
  private owner = "";
  private isSending = false;

  /** The next player must not read them. */
  override clear() {
    this.feedbackList = [];
  }

  feedBack({ contact, phone, title, content, picture }: FeedbackDraft, onSent: () => void) {
    // One report at a time: until the running one succeeds or fails, further calls only show a
    // tip, and their onSent is never called.
    if (this.isSending) return RollTipsUtil.loginShow(LoginDesc.ServiceCommit_desc1);
    this.isSending = true;
    PHPUtil.commitProblem({
      qq: contact,
      phone,
      title,
      content,
      path: picture,
      onSuccess: () => {
        this.isSending = false;
        RollTipsUtil.loginShow(LoginDesc.ServiceCommit_desc4);
        onSent();
      },
      onFailed: ({ reason, status }) => {
        this.isSending = false;
        const { ServiceCommit_tooLarge, ServiceCommit_failed } = LoginDesc;
        // A reason given with the failure wins; the status matters only without one.
        RollTipsUtil.loginShow(
          reason || (status === TOO_LARGE ? ServiceCommit_tooLarge : ServiceCommit_failed),
        );
      },
    });
  }

  feedBackMy(onDone?: () => void) {
    const account = PHPUtil.LoginModel.getUserName();
    // Another account's reports are dropped now, not when the reply arrives, so they can't be seen
    // in the meantime.
    if (account !== this.owner) this.feedbackList = [];
    this.owner = account;
    PHPUtil.getProblems({
      onSuccess: ({ data }: WebReply) => {
        // The account may have changed while the request was running. A late reply is then
        // ignored, without events or onDone.
        if (account !== PHPUtil.LoginModel.getUserName()) return;
        // Either group may be missing and then counts as empty.
        const all = [data?.no_reply, data?.has_reply].flatMap((some) => Object.values<Feedback>(some ?? {}));
        this.feedbackList = all.sort((a, b) => b.id - a.id);
        Dispatcher.dispatchEvent("serviceMyFeedInfo_updata");
        Dispatcher.dispatchEvent("serviceMyFeedRed_updata");
        onDone?.();
      },
    });
  }

  /** Marks customer service's reply as read. */
  feedBackUpdate(problem: Feedback) {
    if (!this.getserviceredPoint(problem.id)) return;
    PHPUtil.upReadProblemsTag({
      id: problem.id,
      onSuccess: () => {
        // Stored before the new fetch, so the reply counts as read even if the fetched record
        // doesn't say so yet.
        FileCacheManager.setBoolForKey(keyOf(problem.id), true);
        this.feedBackMy();
      },
    });
  }

  /** @published */
  getFeedInfo() {
    return this.feedbackList;
  }

  getserviceredPoint(id: number) {
    const problem = this.feedbackList.find((one) => one.id === id);
    // True only for a reply that neither the record nor the local cache marks as read. An unknown
    // id gives false.
    return !!problem?.rep_flag && !problem.read && !FileCacheManager.getBoolForKey(keyOf(id), false);
  }
}

const keyOf = (id: number) => `${FileDataType.SERVICECOMMIT}_${id}`;
