/*
 * Builds a tree of code objects from tokens by recursive descent. `readExpression` handles
 * assignments and `?:`, and gets its operands from `readOperators`, which goes down through
 * `readOperand` to `readRoot` and `readChain`; parentheses, lists and function parameters lead
 * back to the top. All methods share one reading position, so each has to stop right after its own
 * tokens. Type annotations are parsed but have no place in the tree. A subclass supplies the
 * parsing of function bodies.
 */
import { CodeLiteral, type CodeMembers } from "./CodeClass";
import { CodeFunction, type Parameter } from "./CodeFunction";
import { type CodeObject, CodeReference } from "./CodeObject";
import { ParserError } from "./scriptErrors";
import {
  CodeArray,
  CodeAssign,
  CodeCallFunction,
  CodeDelete,
  CodeIncrement,
  CodeNegative,
  CodeNew,
  CodeNot,
  CodeOperator,
  CodeScriptObject,
  CodeTernary,
  CodeTypeof,
} from "./scriptExpressions";
import { CodeMember, CodeName, CodeSuper, CodeThis } from "./scriptReferences";
import type { Executable } from "./scriptStatements";
import { type Token, TokenType } from "./Token";
import { TokenReader } from "./TokenReader";

/** Of infix operators. `&&` and `||` have the same one as the bitwise operators. */
const PRECEDENCE: Partial<Record<TokenType, number>> = {
  [TokenType.Multiply]: 4,
  [TokenType.Divide]: 4,
  [TokenType.Modulo]: 4,
  [TokenType.Plus]: 3,
  [TokenType.Minus]: 3,
  [TokenType.Instanceof]: 2,
  [TokenType.Equal]: 2,
  [TokenType.NotEqual]: 2,
  [TokenType.Greater]: 2,
  [TokenType.GreaterOrEqual]: 2,
  [TokenType.Less]: 2,
  [TokenType.LessOrEqual]: 2,
  [TokenType.InclusiveOr]: 1,
  [TokenType.Combine]: 1,
  [TokenType.XOR]: 1,
  [TokenType.Shi]: 1,
  [TokenType.Shr]: 1,
  [TokenType.And]: 1,
  [TokenType.Or]: 1,
};

const ASSIGNMENTS = new Set([
  TokenType.Assign,
  TokenType.AssignPlus,
  TokenType.AssignMinus,
  TokenType.AssignMultiply,
  TokenType.AssignDivide,
  TokenType.AssignModulo,
  TokenType.AssignCombine,
  TokenType.AssignInclusiveOr,
  TokenType.AssignXOR,
  TokenType.AssignShr,
  TokenType.AssignShi,
]);

/** If one of these tokens follows a modifier such as `static`, that word is itself a member's name. */
const AFTER_NAME = new Set([
  TokenType.Colon,
  TokenType.Assign,
  TokenType.Comma,
  TokenType.SemiColon,
  TokenType.LeftPar,
  TokenType.RightBrace,
]);

export abstract class ExpressionParser extends TokenReader {
  protected abstract readFunctionBlock(): Executable;

  /** `isTyped`: a variable may be followed by its type (`name: Type`). False where a colon means something else. */
  protected readExpression(isTyped = true): CodeObject {
    const result = this.readOperators(isTyped);
    if (result instanceof CodeReference) {
      // The type is dropped as a single token, which leaves an assignment after it, as in `count:
      // number = 1`, to the next check.
      if (isTyped && this.skip(TokenType.Colon)) this.read();
      if (ASSIGNMENTS.has(this.peek().type))
        return new CodeAssign(this.read(), result, this.readExpression(isTyped));
    }
    if (!this.isNext(TokenType.QuestionMark)) return result;
    const token = this.read();
    // Typed variables must be off here. Otherwise, in `a ? b : c`, the `: c` would be taken for
    // the type of `b` and the colon would be missing below.
    const yes = this.readExpression(false);
    this.expect(TokenType.Colon);
    return new CodeTernary(token, result, yes, this.readExpression(false));
  }

  /**
   * Uses two stacks, of operands and of waiting operators. There is always one more operand than
   * operators once an operand has been read, so `fold` finds both of its sides.
   */
  private readOperators(isTyped: boolean): CodeObject {
    const operands = [this.readOperand(isTyped)];
    const operators: TokenType[] = [];
    const fold = () => {
      // The right side was pushed last, so it has to be popped first; otherwise `5 - 3` would
      // become `3 - 5`.
      const right = operands.pop()!;
      operands.push(new CodeOperator(this.peek(), operators.pop()!, operands.pop()!, right));
    };
    while (PRECEDENCE[this.peek().type]) {
      const { type } = this.read();
      // Operators that bind at least as tightly are folded first. Equal precedence thus groups
      // from the left: `8 - 3 - 2` is (8 - 3) - 2 = 3. In `1 + 2 * 3`, the waiting `+` (3) is
      // below `*` (4) and stays, so 2 * 3 is folded first and the result is 7.
      while (operators.length > 0 && PRECEDENCE[operators.at(-1)!]! >= PRECEDENCE[type]!) fold();
      operators.push(type);
      operands.push(this.readOperand(isTyped));
    }
    while (operators.length > 0) fold();
    return operands[0]!;
  }

  private readOperand(isTyped: boolean): CodeObject {
    const token = this.read();
    switch (token.type) {
      case TokenType.Not:
        // A sign takes just one operand, not the operators after it: `-a * b` is `(-a) * b`.
        return new CodeNot(token, this.readOperand(isTyped));
      case TokenType.Minus:
        return new CodeNegative(token, this.readOperand(isTyped));
      case TokenType.Increment:
      case TokenType.Decrement:
        // The whole chain is read before the change is applied, so `++a.b` changes the member `b`
        // and not `a`.
        return this.readIncrement(token, this.readChain(this.readRoot(this.read(), isTyped)), true);
      default: {
        const operand = this.readChain(this.readRoot(token, isTyped));
        const isChanged = this.isNext(TokenType.Increment) || this.isNext(TokenType.Decrement);
        // After something that can't be assigned to, the `++` or `--` is left unread for the
        // caller.
        return isChanged && operand instanceof CodeReference
          ? this.readIncrement(this.read(), operand, false)
          : operand;
      }
    }
  }

  private readIncrement(token: Token, place: CodeObject, isPrefix: boolean) {
    if (!(place instanceof CodeReference)) throw new ParserError(token, "++ 或者 -- 只支持变量的操作");
    return new CodeIncrement(token, place, token.type === TokenType.Increment ? 1 : -1, isPrefix);
  }

  private readRoot(token: Token, isTyped: boolean): CodeObject {
    switch (token.type) {
      case TokenType.Identifier:
        // The lexer has no token types for `this` and `super`, so they arrive as identifiers and
        // must be picked out before ordinary names.
        if (token.lexeme === "this") return new CodeThis(token);
        if (token.lexeme === "super") return new CodeSuper(token);
        return new CodeName(token, String(token.lexeme));
      case TokenType.LeftPar: {
        const inner = this.readExpression();
        this.expect(TokenType.RightPar);
        return inner;
      }
      case TokenType.Function:
        return this.readFunction();
      case TokenType.LeftBracket:
        return new CodeArray(token, this.readList(TokenType.RightBracket));
      case TokenType.LeftBrace: {
        const literal = new CodeLiteral(token);
        // Both groups are the same object, because a literal has no static side.
        this.readMembers(literal.members, literal.members, (name) => this.readLiteralValue(name));
        return literal;
      }
      // `void` is accepted as a value because return types are also read as expressions.
      case TokenType.Void:
      case TokenType.Null:
      case TokenType.NaN:
      case TokenType.Boolean:
      case TokenType.Number:
      case TokenType.String:
        return new CodeScriptObject(token, token.lexeme);
      case TokenType.New:
        return new CodeNew(token, this.readExpression(isTyped));
      case TokenType.Typeof:
        return new CodeTypeof(token, this.readExpression(isTyped));
      case TokenType.Delete: {
        const place = this.readExpression(isTyped);
        // The place is parsed first and checked afterwards, as only the finished expression shows
        // whether it is a reference.
        if (place instanceof CodeReference) return new CodeDelete(token, place);
        throw new ParserError(token, "delete 只支持变量的操作");
      }
      default:
        throw new ParserError(token, "Object起始关键字错误 ");
    }
  }

  /** Member accesses, indexes and calls after an operand. */
  private readChain(root: CodeObject): CodeObject {
    let chain = root;
    while (this.hasMoreTokens()) {
      const token = this.peek();
      // Must come before the index case, which would try to read an expression from the `]`. An
      // empty array literal doesn't get here, since `readRoot` has already taken its `[`.
      if (this.isNext(TokenType.LeftBracket) && this.isNext(TokenType.RightBracket, 1)) {
        this.index += 2; // skip the `[]` of an array type
        return chain;
      }
      if (this.skip(TokenType.Period)) {
        const name = this.peek();
        chain = new CodeMember(name, chain, this.readName());
      } else if (this.skip(TokenType.LeftBracket)) {
        // An index may be any expression, while a name after a period is taken literally. Both
        // give a CodeMember, so later code can treat `a.b` and `a["b"]` alike.
        chain = new CodeMember(token, chain, this.readExpression());
        this.skip(TokenType.RightBracket);
      } else if (this.skip(TokenType.LeftPar)) {
        chain = new CodeCallFunction(token, chain, this.readList(TokenType.RightPar));
      } else return chain;
    }
    return chain;
  }

  /**
   * The opening bracket is already read. An empty list gives an empty array, and a comma before
   * the end is allowed: `[1, 2,]` has two items.
   */
  private readList(end: TokenType.RightPar | TokenType.RightBracket) {
    const items: CodeObject[] = [];
    while (!this.skip(end)) {
      items.push(this.readExpression());
      if (this.skip(TokenType.Comma) || this.isNext(end)) continue;
      const closingBracket =
        end === TokenType.RightPar
          ? "right parenthesis ')' expected in function declararion."
          : "right parenthesis ']' expected in array object.";
      throw new ParserError(this.peek(), `Comma ',' or ${closingBracket}`);
    }
    return items;
  }

  /** `readValue` parses what follows a field's name. */
  protected readMembers(
    members: CodeMembers,
    statics: CodeMembers,
    readValue: (name: Token) => CodeObject | undefined,
  ) {
    // The opening brace must have been read by the caller; the closing one is consumed here.
    while (!this.skip(TokenType.RightBrace)) {
      // Modifiers are accepted in this order only: access, then `static`, then `get` or `set`.
      this.skipModifier(TokenType.Public, TokenType.Protected, TokenType.Private);
      const owner = this.skipModifier(TokenType.Static) ? statics : members;
      const accessor = this.skipModifier(TokenType.Get, TokenType.Set);
      const token = this.peek();
      const name = this.readName();
      // A parenthesis after the name tells a function from a field. For a field, `readValue`
      // continues right behind the name and has to consume any type and value.
      if (!this.isNext(TokenType.LeftPar)) owner.fields.set(name, readValue(token));
      else if (!accessor) owner.functions.set(name, this.readFunction());
      else {
        // A getter and a setter of one name share an entry, so the second must extend the first
        // and not replace it.
        const pair = owner.accessors.get(name) ?? {};
        pair[accessor.type === TokenType.Get ? "get" : "set"] = this.readFunction();
        owner.accessors.set(name, pair);
      }
      // The separator may be a comma, a semicolon or nothing, which lets class bodies and literals
      // use the same loop.
      if (!this.skip(TokenType.Comma)) this.skip(TokenType.SemiColon);
    }
  }

  private skipModifier(...types: TokenType[]): Token | undefined {
    // Looks one token ahead: in `static count` the word is a modifier, but in `static: 1` or
    // `static()` it is the name.
    const isModifier = types.includes(this.peek().type) && !AFTER_NAME.has(this.peek(1).type);
    return isModifier ? this.read() : undefined;
  }

  private readLiteralValue(name: Token): CodeObject {
    if (this.skip(TokenType.Colon) || this.skip(TokenType.Assign)) return this.readExpression();
    // The short form `{ a }` means `{ a: a }`, so the value is the variable of that name.
    return new CodeName(name, String(name.lexeme));
  }

  /** Of a field, such as `Item[]` or `(id: number) => void`. */
  protected skipType() {
    // A plain type has the shape of an operand, so it is parsed as one and thrown away. A
    // following `=` is left for the caller.
    if (!this.isNext(TokenType.LeftPar)) return void this.readOperand(false);
    // The lexer splits `=>` into `=` and `>`. For `(id: number) => void` this loop runs through
    // the `=`, the `>` is expected next, and the call below skips `void`, or another function
    // type.
    while (this.read().type !== TokenType.Assign);
    this.expect(TokenType.Greater);
    this.skipType();
  }

  private readFunction(): CodeFunction {
    this.expect(TokenType.LeftPar);
    const parameters = this.readParameters();
    const token = this.peek();
    // The return type is read only to get past it to the block.
    if (this.skip(TokenType.Colon)) this.readExpression();
    return new CodeFunction(token, parameters, this.readFunctionBlock());
  }

  private readParameters(): Parameter[] {
    const parameters: Parameter[] = [];
    if (this.skip(TokenType.RightPar)) return parameters;
    while (true) {
      const isRest = this.skip(TokenType.Params);
      const name = this.read();
      if (name.type !== TokenType.Identifier)
        throw new ParserError(name, `Unexpected token '${name.lexeme}' in function declaration.`);
      this.skip(TokenType.QuestionMark);
      parameters.push({ name: String(name.lexeme), value: this.readDefault(), isRest });
      const next = this.read();
      if (next.type === TokenType.RightPar) return parameters;
      // A rest parameter has to be the last one, so a comma after it is an error.
      if (next.type !== TokenType.Comma || isRest)
        throw new ParserError(next, "Comma ',' or right parenthesis ')' expected in function declararion.");
    }
  }

  private readDefault(): CodeObject | undefined {
    if (this.skip(TokenType.Assign)) return this.readExpression();
    if (!this.skip(TokenType.Colon)) return undefined;
    // In `a: number = 2`, the part after the colon parses as the assignment `number = 2`, and its
    // right side is the default. With `a: number` there is no assignment and so no default.
    const type = this.readExpression();
    return type instanceof CodeAssign ? type.value : undefined;
  }
}
