import { type CodeObject, CodeReference } from "./CodeObject";
import { ExpressionParser } from "./ExpressionParser";
import { ParserError } from "./scriptErrors";
import { CodeTernary } from "./scriptExpressions";
import {
  type Branch,
  type CaseGroup,
  CodeExpressionStatement,
  CodeFor,
  CodeForIn,
  CodeForSimple,
  CodeIf,
  CodeJump,
  CodeReturn,
  CodeSwitch,
  CodeThrow,
  CodeTry,
  CodeVar,
  CodeWhile,
  Executable,
  type Statement,
} from "./scriptStatements";
import { type Token, TokenType } from "./Token";

export abstract class StatementParser extends ExpressionParser {
  /** Nested loops around the current statement, within its function. */
  private loops = 0;

  protected readFunctionBlock() {
    const { loops } = this;
    this.loops = 0;
    const block = this.readBlock();
    this.loops = loops;
    return block;
  }

  private readBlock() {
    this.expect(TokenType.LeftBrace);
    return this.readStatements(TokenType.RightBrace);
  }

  private readLoopBlock() {
    this.loops++;
    const block = this.readBlock();
    this.loops--;
    return block;
  }

  private readStatements(end: TokenType) {
    const block = new Executable();
    while (this.hasMoreTokens() && !this.skip(end)) {
      const statement = this.readStatement();
      if (statement) block.statements.push(statement);
    }
    return block;
  }

  private readStatement(): Statement | undefined {
    const token = this.read();
    switch (token.type) {
      case TokenType.Public:
      case TokenType.Protected:
      case TokenType.Private:
        throw new ParserError(token, `方法内的声明不支持${token.lexeme} `);
      case TokenType.Var:
        return this.readVariables();
      case TokenType.If:
        return this.readIf();
      case TokenType.For:
        return this.readFor();
      case TokenType.While:
        return new CodeWhile(this.readCondition(), this.readLoopBlock());
      case TokenType.Switch:
        return this.readSwitch();
      case TokenType.Try:
        return this.readTry();
      case TokenType.Throw:
        return new CodeThrow(this.readExpression());
      case TokenType.Return: {
        const isEmpty = this.isNext(TokenType.RightBrace) || this.isNext(TokenType.SemiColon);
        return new CodeReturn(isEmpty ? undefined : this.readExpression());
      }
      case TokenType.Break:
        return new CodeJump(token, "break", this.loops > 0);
      case TokenType.Continue:
        return new CodeJump(token, "continue", this.loops > 0);
      case TokenType.SemiColon:
        return undefined;
      case TokenType.As:
        this.readExpression();
        return undefined;
      case TokenType.LeftPar:
        return this.isOperand() ? this.readEffect(token) : this.readStatements(TokenType.RightPar);
      case TokenType.Identifier:
      case TokenType.Increment:
      case TokenType.Decrement:
      case TokenType.New:
      case TokenType.Typeof:
      case TokenType.Delete:
      case TokenType.Function:
        return this.readEffect(token);
      default:
        throw new ParserError(token, "不支持的语法 ");
    }
  }

  /** Whether the expression in parentheses is then called or accessed, as in `(function () {})()`. */
  private isOperand() {
    let ahead = 0;
    for (let open = 1; open > 0; ahead++) {
      if (this.isNext(TokenType.LeftPar, ahead)) open++;
      else if (this.peek(ahead).type === TokenType.RightPar) open--;
    }
    return [TokenType.LeftPar, TokenType.LeftBracket, TokenType.Period].includes(this.peek(ahead).type);
  }

  /** A variable or member alone is ignored. */
  private readEffect(first: Token) {
    this.index--;
    const expression = this.readExpression();
    if (expression instanceof CodeTernary)
      throw new ParserError(first, `语法不支持起始符号为 ${first.lexeme}`);
    return expression instanceof CodeReference ? undefined : new CodeExpressionStatement(first, expression);
  }

  private readVariables() {
    const block = new Executable();
    do {
      const name = this.readName();
      if (this.skip(TokenType.Colon)) this.read();
      const value = this.skip(TokenType.Assign) ? this.readExpression() : undefined;
      block.statements.push(new CodeVar(name, value));
    } while (this.skip(TokenType.Comma));
    return block;
  }

  private readCondition() {
    this.expect(TokenType.LeftPar);
    const condition = this.readExpression();
    this.expect(TokenType.RightPar);
    return condition;
  }

  private readIf() {
    const branches: Branch[] = [];
    do {
      branches.push({ condition: this.readCondition(), block: this.readBlock() });
      if (!this.skip(TokenType.Else)) return new CodeIf(branches, undefined);
    } while (this.skip(TokenType.If));
    return new CodeIf(branches, this.readBlock());
  }

  private readFor() {
    const isOverKeys =
      this.isNext(TokenType.In, 3) || (this.isNext(TokenType.Colon, 3) && this.isNext(TokenType.In, 5));
    this.expect(TokenType.LeftPar);
    return isOverKeys ? this.readForIn() : (this.readForSimple() ?? this.readForParts());
  }

  private readForIn() {
    this.expect(TokenType.Var);
    const name = this.readName();
    if (this.skip(TokenType.Colon)) this.read();
    this.read();
    const value = this.readExpression();
    this.expect(TokenType.RightPar);
    return new CodeForIn(name, value, this.readLoopBlock());
  }

  private readForSimple() {
    if (!this.isNext(TokenType.Identifier) || !this.isNext(TokenType.Assign, 1)) return undefined;
    const start = this.index;
    const name = this.readName();
    this.read();
    const begin = this.readExpression();
    if (!this.skip(TokenType.Comma)) {
      this.index = start;
      return undefined;
    }
    const finished = this.readExpression();
    const step = this.skip(TokenType.Comma) ? this.readExpression() : undefined;
    this.expect(TokenType.RightPar);
    return new CodeForSimple(name, begin, finished, step, this.readLoopBlock());
  }

  private readForParts() {
    const begin = this.readStatements(TokenType.SemiColon);
    let condition: CodeObject | undefined;
    if (!this.skip(TokenType.SemiColon)) {
      condition = this.readExpression();
      this.expect(TokenType.SemiColon);
    }
    const step = this.readStatements(TokenType.RightPar);
    return new CodeFor(begin, condition, step, this.readLoopBlock());
  }

  private readSwitch() {
    const value = this.readCondition();
    const cases: CaseGroup[] = [];
    let otherwise: Executable | undefined;
    this.expect(TokenType.LeftBrace);
    while (!this.skip(TokenType.RightBrace)) {
      if (this.skip(TokenType.SemiColon)) continue;
      if (this.skip(TokenType.Default)) {
        this.expect(TokenType.Colon);
        otherwise = this.readStatements(TokenType.Break);
      } else if (this.isNext(TokenType.Case)) {
        cases.push({ labels: this.readLabels(), block: this.readStatements(TokenType.Break) });
      } else this.expect(TokenType.RightBrace);
    }
    return new CodeSwitch(value, cases, otherwise);
  }

  private readLabels() {
    const labels: CodeObject[] = [];
    while (this.skip(TokenType.Case)) {
      labels.push(this.readExpression(false));
      this.expect(TokenType.Colon);
    }
    return labels;
  }

  private readTry() {
    const block = this.readBlock();
    this.expect(TokenType.Catch);
    this.expect(TokenType.LeftPar);
    const name = this.readName();
    if (this.skip(TokenType.Colon)) this.read();
    this.expect(TokenType.RightPar);
    return new CodeTry(block, name, this.readBlock());
  }
}
