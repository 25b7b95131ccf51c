import { host, type Socket } from "#host";

const SocketState = { Connecting: 0, Open: 1, Closing: 2, Closed: 3 } as const;

const CONNECT_TIMEOUT_MS = 10_000;

type Target = [address: string, port: string, protocol: string];

export class WebSocketClient {
  onOpen?: () => void;
  onMessage?: (bytes: Uint8Array) => void;
  onClose?: () => void;
  onError?: () => void;

  private socket?: Socket;
  /**
   * Its end hasn't been reported with `onClose` yet. Unlike `socket`, it stays set after `close()` or an error.
   */
  private unreportedSocket?: Socket;
  private target: Target = ["", "", "wss"];
  /** To connect to as soon as the previous socket has closed. */
  private next?: Target;
  private queue: Uint8Array[] = [];
  private timeout?: ReturnType<typeof setTimeout>;

  isConected() {
    return this.socket?.readyState === SocketState.Open;
  }

  /** False if the client stays connected to another address. */
  initWebSocket(address: string, port: string | number = "", protocol = "wss"): boolean {
    if (address === undefined || address === null) {
      console.error(`init websocket error ip : ${address} port : ${port}`);
      return false;
    }
    const target: Target = [address, String(port || ""), protocol];
    const [oldAddress, oldPort] = this.target;
    const isSame = oldAddress === address && oldPort === target[1];
    switch (this.socket?.readyState) {
      case SocketState.Connecting:
        // The player may have chosen another server meanwhile.
        if (!isSame) this.connect(target);
        return true;
      case SocketState.Open:
        if (isSame) console.warn("当前连接已经是打开的，不重复连接");
        else {
          console.error(`当前已经存在连接，请先关闭${oldAddress}:${oldPort} 再连接 ${address} : ${port}`);
        }
        return isSame;
      case SocketState.Closing:
        console.warn("当前网络关闭连接中，关闭完成后重新连接");
        this.next = target;
        return true;
      default:
        this.connect(target);
        return true;
    }
  }

  send(bytes?: Uint8Array) {
    if (!bytes) return;
    switch (this.socket?.readyState) {
      case SocketState.Connecting:
        this.queue.push(bytes);
        break;
      case SocketState.Open:
        this.socket.send(bytes);
        break;
      case SocketState.Closing:
        console.warn("发送消息失败: 网络正在关闭");
        break;
      case SocketState.Closed:
        console.warn("发送消息失败: 网络已经关闭");
        break;
    }
  }

  /** `onClose` is called when the browser reports the close, unless another socket was opened by then. */
  close() {
    this.release()?.close();
    this.next = undefined;
    console.log("close websocket");
  }

  /**
   * Calls `onClose` at once, or connects to the address in `next` if there is one. Later events of the old socket are
   * ignored.
   */
  closeAndClear() {
    const socket = this.release();
    console.log("close websocket");
    if (!socket) return;
    this.unreportedSocket = undefined;
    socket.close();
    this.__onClose();
  }

  private connect(target: Target) {
    const old = this.release();
    this.unreportedSocket = undefined;
    old?.close();
    this.next = undefined;
    this.target = target;
    const [address, port, protocol] = target;
    if (address === "") return;
    const url = `${protocol}://${address}${port && `:${port}`}`;
    console.log(`initWebSocket : ${url}`);
    let socket: Socket;
    try {
      socket = host.openSocket(url);
    } catch (error) {
      console.error(`no socket to ${url}`, error);
      this.timeout = setTimeout(() => this.__onClose());
      return;
    }
    this.socket = socket;
    this.unreportedSocket = socket;
    const whileCurrent =
      <Arguments extends unknown[]>(handler: (...args: Arguments) => void) =>
      (...args: Arguments) => {
        if (this.socket === socket) handler.apply(this, args);
      };
    socket.onopen = whileCurrent(this.__onConected);
    socket.onmessage = whileCurrent((bytes) => this.onMessage?.(bytes));
    socket.onerror = whileCurrent(this.__onError);
    socket.onclose = () => {
      if (this.unreportedSocket === socket) this.__onClose();
    };
    this.timeout = setTimeout(whileCurrent(this.__onError), CONNECT_TIMEOUT_MS);
  }

  private __onConected() {
    clearTimeout(this.timeout);
    const frames = this.queue;
    this.queue = [];
    for (const frame of frames) this.send(frame);
    this.onOpen?.();
  }

  private __onClose() {
    this.release();
    this.unreportedSocket = undefined;
    console.log("onClose");
    if (this.next) {
      console.log("收到连接关闭，有等待连接的网络，重连连接网络");
      this.connect(this.next);
    } else this.onClose?.();
  }

  private __onError() {
    console.error("onError");
    const failed = this.socket;
    // `onError` may itself close the failed socket or open another one.
    this.onError?.();
    if (this.socket === failed) this.release()?.close();
  }

  private release() {
    const socket = this.socket;
    this.socket = undefined;
    this.queue = [];
    clearTimeout(this.timeout);
    return socket;
  }
}
