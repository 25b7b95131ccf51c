import { CodeClass, CodeModule } from "./CodeClass";
import type { AnyObject, HostClass } from "./Scope";
import { StatementParser } from "./StatementParser";
import { ParserError } from "./scriptErrors";
import { type Token, TokenType } from "./Token";

export class Parser extends StatementParser {
  /** Also those inside modules, in the order of their declaration. */
  readonly classes: CodeClass[] = [];
  private readonly top = new CodeModule("", undefined);

  constructor(
    private readonly global: AnyObject,
    tokens: Token[],
  ) {
    super(tokens);
    while (this.skip(TokenType.Module)) this.readModule();
    while (this.hasMoreTokens()) this.readClass(this.top);
  }

  private readModule() {
    let module = this.top;
    do {
      const name = this.readName();
      const known = module.members.get(name);
      const inner = known instanceof CodeModule ? known : new CodeModule(name, module);
      module.members.set(name, inner);
      module = inner;
    } while (this.skip(TokenType.Period));
    this.expect(TokenType.LeftBrace);
    do this.readClass(module);
    while (!this.skip(TokenType.RightBrace));
  }

  private readClass(owner: CodeModule) {
    this.skip(TokenType.Export);
    this.skip(TokenType.Abstract);
    this.expect(TokenType.Class);
    const name = this.readName();
    // Before the class is declared, because it may extend the one that it replaces.
    const base = this.skip(TokenType.Extends) ? this.readBase(owner) : undefined;
    const code = new CodeClass(name, owner, base);
    owner.members.set(name, code);
    this.classes.push(code);
    this.expect(TokenType.LeftBrace);
    this.readMembers(code.members, code.statics, () => this.readField());
    code.create = code.members.functions.get("constructor");
    code.members.functions.delete("constructor");
  }

  private readField() {
    if (this.skip(TokenType.Colon)) this.skipType();
    return this.skip(TokenType.Assign) ? this.readExpression() : undefined;
  }

  /** If the base class is unknown, the class has none; an unknown module is an error. */
  private readBase(owner: CodeModule): CodeClass | HostClass | undefined {
    let name = this.readName();
    let found = this.top.members.get(name) ?? this.global[name];
    if (!this.isNext(TokenType.Period)) {
      for (let module: CodeModule | undefined = owner; module && !found; module = module.owner)
        found = module.members.get(name);
      return found;
    }
    while (this.skip(TokenType.Period)) {
      if (!found) throw new ParserError(this.peek(-2), `不存在的定义 ${name}`);
      name = this.readName();
      found = found instanceof CodeModule ? found.members.get(name) : found[name];
    }
    return found;
  }
}
