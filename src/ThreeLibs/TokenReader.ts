import { ParserError } from "./scriptErrors";
import { type Token, TokenType } from "./Token";

const EXPECTED: Partial<Record<TokenType, string>> = {
  [TokenType.LeftBrace]: "Left brace '{' expected.",
  [TokenType.RightBrace]: "Right brace '}' expected.",
  [TokenType.LeftPar]: "Left parenthesis '(' expected.",
  [TokenType.RightPar]: "Right parenthesis ')' expected.",
  [TokenType.SemiColon]: "SemiColon ';' expected.",
  [TokenType.Var]: "Var 'var' expected.",
  [TokenType.Colon]: "Colon ':' expected.",
  [TokenType.Class]: "Class 'class' expected.",
  [TokenType.Catch]: "Catch 'catch' expected.",
  [TokenType.Greater]: "Greater '>' expected.",
};

export class TokenReader {
  protected index = 0;

  constructor(private readonly tokens: Token[]) {}

  protected hasMoreTokens() {
    return this.index < this.tokens.length;
  }

  protected peek(ahead = 0): Token {
    const token = this.tokens[this.index + ahead];
    if (!token) throw new Error("Unexpected end of token stream.");
    return token;
  }

  protected read(): Token {
    const token = this.peek();
    this.index++;
    return token;
  }

  protected isNext(type: TokenType, ahead = 0) {
    return this.tokens[this.index + ahead]?.type === type;
  }

  protected skip(type: TokenType) {
    const isNext = this.isNext(type);
    if (isNext) this.index++;
    return isNext;
  }

  protected expect(type: TokenType): Token {
    const token = this.read();
    if (token.type !== type) throw new ParserError(token, EXPECTED[type] ?? `${TokenType[type]} expected.`);
    return token;
  }

  /** Any token can be a name. */
  protected readName() {
    return String(this.read().lexeme);
  }
}
