/*
 * Turns a web request into an action's reply: the last part of the path names the action, and the
 * form has to pass a length limit and a signature check before the action runs. A method that
 * isn't allowed gets a plain 403. All later refusals are sent with status 200 and carry their own
 * code inside the compressed JSON.
 */
import { zlibSync } from "fflate";
import { textResponse, type WebRequest, type WebResponse } from "../requestAndResponse";
import { feedbackActions } from "./feedback";
import { loginActions } from "./login";
import { isSigned, parseForm } from "./signature";
import { type Params, refuseWeb, type WebAction, WebCode, type WebContext, WebRefusal } from "./webAction";

/** For tests. */
export interface RecordedCall {
  action: string;
  params: Params;
  code: number;
}

/**
 * The oldest call is dropped beyond this, so the list doesn't grow as long as the sandbox runs.
 */
const MAX_RECORDED_CALLS = 200;

/** In characters. It also limits what the actions store and what is recorded. */
const MAX_FORM_LENGTH = 32_000;

/**
 * These are answered by GET whatever page sends them, so an action listed here must not change
 * anything.
 */
const READ_ONLY_ACTIONS = ["get_version", "feedBackMy", "MakePlatSign"];
/** Any site's links and images could send them, so the request must come from the game's own page. */
const CHANGING_GET_ACTIONS = ["feedBack", "feedBackUpdate", "mvOrder"];

/** Requests are signed forms, replies are compressed JSON. */
export class Backend {
  readonly calls: RecordedCall[] = [];
  private actions: Map<string, WebAction>;

  constructor(
    private key: string,
    featureActions: Record<string, WebAction>,
    private context: (request: WebRequest) => WebContext,
  ) {
    // For equal names the later record wins. In a Map, unlike in a plain object, a name such as
    // "constructor" finds nothing inherited.
    this.actions = new Map(Object.entries({ ...loginActions, ...feedbackActions, ...featureActions }));
  }

  async answer(request: WebRequest): Promise<WebResponse> {
    const action = request.url.pathname.split("/").pop()!;
    if (!isMethodAllowed(request, action))
      return textResponse(403, "only by POST, or for the game's own page");
    const { form, upload } = read(request);
    // Measured before decoding, so a percent-encoded Chinese character counts as nine. An upload
    // beside the form isn't counted. A form that is too long is never parsed, and is recorded
    // without its fields.
    const fits = form.length <= MAX_FORM_LENGTH;
    const params = fits ? parseForm(form) : {};
    const reply = fits
      ? await this.reply(action, params, { ...this.context(request), upload })
      : failure(WebCode.BadParameter, "内容过长");
    this.calls.push({ action, params, code: reply.code });
    if (this.calls.length > MAX_RECORDED_CALLS) this.calls.shift();
    return { status: 200, body: zlibSync(new TextEncoder().encode(JSON.stringify(reply))) };
  }

  private async reply(name: string, params: Params, context: WebContext): Promise<{ code: number }> {
    try {
      // Checked before the lookup, so an unsigned request doesn't learn which actions exist.
      if (!isSigned(params, this.key)) refuseWeb(WebCode.BadSignature, "签名错误");
      const action = this.actions.get(name) ?? refuseWeb(WebCode.UnknownAction, `没有接口 ${name}`);
      // `code` comes last, so that an action's own result can't override it.
      return { ...(await action(params, context)), code: WebCode.Success };
    } catch (error) {
      // A refusal's text is meant for the client. Other errors are logged in full, and the client
      // gets only a general text.
      if (error instanceof WebRefusal) return failure(error.code, error.message);
      console.error(`web action ${name} failed`, error);
      return failure(WebCode.ServerError, "服务器错误");
    }
  }
}

function isMethodAllowed({ method, sender }: WebRequest, action: string) {
  if (method !== "GET") return method === "POST";
  return READ_ONLY_ACTIONS.includes(action) || (CHANGING_GET_ACTIONS.includes(action) && sender.isSameOrigin);
}

/** The text is in two fields, because some parts of the client show `reason` to the player, others `data`. */
function failure(code: WebCode, text: string) {
  return { code, reason: text, data: text };
}

/**
 * A GET has its fields in the query. A POST with a query has them there too, and its body is the
 * upload; without a query the body is the form itself.
 */
function read({ method, url, body }: WebRequest): { form: string } & Pick<WebContext, "upload"> {
  if (method === "GET") return { form: url.search.slice(1) };
  if (url.search !== "") return { form: url.search.slice(1), upload: body };
  return { form: new TextDecoder().decode(body) };
}
