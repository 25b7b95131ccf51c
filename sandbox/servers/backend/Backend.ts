import { zlibSync } from "fflate";
import { textResponse, type WebRequest, type WebResponse } from "../http";
import { feedbackActions } from "./feedback";
import { loginActions } from "./login";
import { isSigned, parseForm } from "./signature";
import { type Params, refuseWeb, type WebAction, WebCode, type WebContext, WebRefusal } from "./web";

/** One request, as the backend understood it. */
export interface RecordedCall {
  action: string;
  params: Params;
  code: number;
}

const RECORDED = 200;

/** Characters of a form, as it is sent. What actions store and what is recorded can't be more. */
const LARGEST_FORM = 32_000;

/** These change nothing, and come by GET. All else comes by POST alone, but for the next. */
const READ = ["get_version", "feedBackMy", "MakePlatSign"];
/** By GET too, though pictures and links on any page could ask for them: so the game's own page has to say that it does. */
const SENT_BY_GET = ["feedBack", "feedBackUpdate", "mvOrder"];

/** The web backend: signed form requests in, deflated JSON out. */
export class Backend {
  /** The last requests, newest last: for tests, and for a look at what clients report. */
  readonly calls: RecordedCall[] = [];
  private actions: Map<string, WebAction>;

  constructor(
    private key: string,
    featureActions: Record<string, WebAction>,
    private context: (ask: WebRequest) => WebContext,
  ) {
    this.actions = new Map(Object.entries({ ...loginActions, ...feedbackActions, ...featureActions }));
  }

  answer(ask: WebRequest): WebResponse {
    const action = ask.url.pathname.split("/").pop()!;
    if (!mayAsk(ask, action)) return textResponse(403, "only by POST, or for the game's own page");
    const { form, upload } = read(ask);
    const fits = form.length <= LARGEST_FORM;
    const params = fits ? parseForm(form) : {};
    const reply = fits
      ? this.reply(action, params, { ...this.context(ask), upload })
      : failure(WebCode.BadParameter, "内容过长");
    this.calls.push({ action, params, code: reply.code });
    if (this.calls.length > RECORDED) this.calls.shift();
    return { status: 200, body: zlibSync(new TextEncoder().encode(JSON.stringify(reply))) };
  }

  private reply(name: string, params: Params, call: WebContext): { code: number } {
    try {
      if (!isSigned(params, this.key)) refuseWeb(WebCode.BadSignature, "签名错误");
      const action = this.actions.get(name) ?? refuseWeb(WebCode.UnknownAction, `没有接口 ${name}`);
      return { ...action(params, call), code: WebCode.Success };
    } catch (error) {
      if (error instanceof WebRefusal) return failure(error.code, error.message);
      console.error(`web action ${name} failed`, error);
      return failure(WebCode.ServerError, "服务器错误");
    }
  }
}

function mayAsk({ method, sender }: WebRequest, action: string) {
  if (method !== "GET") return method === "POST";
  return READ.includes(action) || (SENT_BY_GET.includes(action) && sender.isSameOrigin);
}

/** Callers show either field. */
function failure(code: WebCode, text: string) {
  return { code, reason: text, data: text };
}

/** The fields stand in the body or, for a GET or beside an upload, in the address. */
function read({ method, url, body, size }: WebRequest): { form: string } & Pick<WebContext, "upload"> {
  if (method === "GET") return { form: url.search.slice(1) };
  if (url.search !== "") return { form: url.search.slice(1), upload: { start: body, size } };
  return { form: new TextDecoder().decode(body) };
}
