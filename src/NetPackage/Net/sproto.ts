import { md5 } from "js-md5";
import { RecordDecoder } from "./RecordDecoder";
import { RecordEncoder } from "./RecordEncoder";
import { parseSchema, type SchemaField, type SchemaMessage, type SchemaType } from "./schema";
import * as packing from "./zeroPacking";

/** In a packet's header. */
export interface PackageExtension {
  /** Error code of a reply, whose body is then empty. */
  repError?: number;
  repErrorStr?: string;
  /** Number of the last packet that the sender has received. */
  recvId?: number;
  /** Number of a report (see `ReportOutbox`); negative if the server has already replied to it. */
  reportNumber?: number;
  /** The message that an error reply belongs to. */
  rpcName?: string;
  [field: string]: unknown;
}

interface Package {
  type?: number;
  session?: number;
  ud?: PackageExtension;
}

/** `ud`: for an error. */
export type ReplyBuilder = (body?: object, ud?: PackageExtension) => Uint8Array<ArrayBuffer> | undefined;

/** With a `session` number the packet asks for a reply. */
export type RequestBuilder = (
  name: string,
  body?: object,
  session?: number,
  ud?: PackageExtension,
) => Uint8Array<ArrayBuffer> | undefined;

export interface IncomingRequest {
  replay: "REQUEST";
  name: string;
  result: any;
  /** Undefined if the sender expects no reply. */
  response?: ReplyBuilder;
  ud?: PackageExtension;
}

export interface IncomingReply {
  replay: "RESPONSE";
  session: number;
  /** Undefined when the message has no response type. */
  result: any;
  ud?: PackageExtension;
}

export type DispatchResult = IncomingRequest | IncomingReply;

const NO_RESPONSE = "no response type";

/** Encodes and decodes records and whole packets by a message schema. Used by client and server. */
export class Sproto {
  /** Record types by name. */
  readonly t = new Map<string, SchemaType>();
  /** Messages by name. */
  readonly p = new Map<string, SchemaMessage>();
  /** Hash of the schema. Client and server with different versions would misread each other's messages. */
  readonly version: string;
  private encoder = new RecordEncoder(this.t);
  private decoder = new RecordDecoder(this.t);

  constructor(
    schema: string,
    /** Type of the expected reply, by request number. */
    private __session = new Map<number, SchemaType | typeof NO_RESPONSE>(),
    /** Record type of the packet header. */
    private __pack = "Package",
    /** Messages by tag. */
    private __pcatch = new Map<number, SchemaMessage>(),
  ) {
    this.create_new(schema);
    this.version = md5(schema).slice(0, 8);
  }

  /** For an encoded record. Servers may send larger ones than clients. */
  set sizeLimit(bytes: number) {
    this.encoder.limit = bytes;
  }

  /** Adds definitions, which replace earlier ones of the same name. */
  create_new(schema: string) {
    const { types, messages } = parseSchema(schema);
    for (const type of types) this.t.set(type.name, type);
    for (const message of messages) {
      this.p.set(message.name, message);
      this.__pcatch.set(message.tag, message);
    }
  }

  /** @published */
  querytype(name: string) {
    return this.t.get(name);
  }

  /** @published */
  queryprotocol(name: string) {
    return this.p.get(name);
  }

  /** @published */
  findtag(typeName: string, tag: number, type = this.t.get(typeName)): SchemaField | undefined {
    return type?.f.find((field) => field.tag === tag);
  }

  encode(typeName: string, value: object, type = this.t.get(typeName)): Uint8Array<ArrayBuffer> | undefined {
    return this.write(() => {
      this.encoder.add(this.known(type, typeName), value);
      return this.encoder.written.slice();
    });
  }

  decode(typeName: string, bytes: Uint8Array): any {
    return this.read(() => this.record(this.known(this.t.get(typeName), typeName), bytes, 0));
  }

  pack(bytes: Uint8Array) {
    return packing.pack(bytes);
  }

  unpack(packed: Uint8Array) {
    const bytes = packing.unpack(packed);
    if (!bytes) console.error("Invalid unpack stream");
    return bytes;
  }

  /** @published */
  pencode(typeName: string, value: object) {
    const bytes = this.encode(typeName, value);
    return bytes && this.pack(bytes);
  }

  /** @published */
  pdecode(typeName: string, packed: Uint8Array): any {
    const bytes = this.unpack(packed);
    return bytes && this.decode(typeName, bytes);
  }

  /** For requests and push messages. */
  attach(): RequestBuilder {
    return (name, body, session, ud) => {
      const message = this.p.get(name);
      if (!message) {
        console.error(`can't found ${name}`);
        return undefined;
      }
      const [request, response] = message.st;
      const packet = this.packet({ type: message.tag, session, ud }, request, body);
      if (packet && session !== undefined) this.__session.set(session, response ?? NO_RESPONSE);
      return packet;
    };
  }

  /** For packets from the server: pushes and replies. */
  dispatch(packet: Uint8Array): DispatchResult | undefined {
    return this.read(() => {
      const { header, bytes, at } = this.open(this.unpack(packet));
      return header.type ? this.request(header, bytes, at) : this.reply(header, bytes, at);
    });
  }

  /**
   * For packets from a client. They are always requests, even if the message has the tag 0: `dispatch` would take that
   * for a reply. Throws if the packet is malformed.
   */
  dispatchRequest(packet: Uint8Array): IncomingRequest {
    const { header, bytes, at } = this.open(packing.unpack(packet));
    return this.request(header, bytes, at);
  }

  private open(bytes: Uint8Array | undefined) {
    if (!bytes) throw new Error("not packed");
    const header: Package = {};
    const at = this.decoder.decode(this.known(this.t.get(this.__pack), this.__pack), bytes, 0, header);
    return { header, bytes, at };
  }

  private request({ type, session, ud }: Package, bytes: Uint8Array, at: number): IncomingRequest {
    const message = this.__pcatch.get(type!);
    if (!message) throw new Error(`no message ${type}`);
    const [request, response] = message.st;
    return {
      replay: "REQUEST",
      name: message.name,
      result: request ? this.record(request, bytes, at) : {},
      response:
        session === undefined ? undefined : (body, ud) => this.packet({ session, ud }, response, body),
      ud,
    };
  }

  private reply({ session, ud }: Package, bytes: Uint8Array, at: number): IncomingReply | undefined {
    if (session === undefined) {
      console.error("session not found");
      return undefined;
    }
    const response = this.__session.get(session);
    if (!response) {
      console.error("Unknown session", session);
      return undefined;
    }
    this.__session.delete(session);
    const result = response === NO_RESPONSE ? undefined : this.record(response, bytes, at);
    return { replay: "RESPONSE", session, result, ud };
  }

  private packet(header: Package, type: SchemaType | undefined, body: object = {}) {
    return this.write(() => {
      this.encoder.add(this.known(this.t.get(this.__pack), this.__pack), header);
      if (type) this.encoder.add(type, body);
      return packing.pack(this.encoder.written);
    });
  }

  private record(type: SchemaType, bytes: Uint8Array, at: number) {
    const record = {};
    this.decoder.decode(type, bytes, at, record);
    return record;
  }

  private known(type: SchemaType | undefined, name: string) {
    if (!type) throw new Error(`Invalid field type ${name}`);
    return type;
  }

  private write<Result>(encode: () => Result) {
    try {
      this.encoder.start();
      return encode();
    } catch (error) {
      console.error((error as Error).message);
      return undefined;
    }
  }

  private read<Result>(decode: () => Result) {
    try {
      return decode();
    } catch (error) {
      for (const name of this.decoder.brokenLists.splice(0))
        console.error(`decode array filed(${name}) error`);
      console.error("decode error", (error as Error).message);
      return undefined;
    }
  }
}
