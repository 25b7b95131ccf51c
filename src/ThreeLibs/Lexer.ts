/*
 * Splits a script into tokens with sticky regular expressions, which match only at the current
 * offset. `getTokens` alternates between skipping blanks and `readToken`, which picks the kind of
 * token from its first characters and hands the result to `add`. `match` is what normally moves
 * the offset, while `add` and `fail` bring the line fields up to date with it. Positions therefore
 * only move forward during a run.
 */
import { Token, TokenType } from "./Token";

/**
 * Words not listed here become identifiers. `get` and `set` are left out because their type
 * depends on the next character.
 */
const KEYWORDS = new Map<string, TokenType>([
  ["module", TokenType.Module],
  ["namespace", TokenType.Module],
  ["abstract", TokenType.Abstract],
  ["export", TokenType.Export],
  ["class", TokenType.Class],
  ["interface", TokenType.Interface],
  ["public", TokenType.Public],
  ["protected", TokenType.Protected],
  ["private", TokenType.Private],
  ["dynamic", TokenType.Dynamic],
  ["extends", TokenType.Extends],
  ["override", TokenType.Override],
  ["void", TokenType.Void],
  ["import", TokenType.Import],
  ["static", TokenType.Static],
  ["each", TokenType.Each],
  ["new", TokenType.New],
  ["const", TokenType.Const],
  ["var", TokenType.Var],
  ["function", TokenType.Function],
  ["if", TokenType.If],
  ["else", TokenType.Else],
  ["while", TokenType.While],
  ["for", TokenType.For],
  ["in", TokenType.In],
  ["switch", TokenType.Switch],
  ["case", TokenType.Case],
  ["default", TokenType.Default],
  ["try", TokenType.Try],
  ["catch", TokenType.Catch],
  ["throw", TokenType.Throw],
  ["continue", TokenType.Continue],
  ["break", TokenType.Break],
  ["return", TokenType.Return],
  ["is", TokenType.Is],
  ["instanceof", TokenType.Instanceof],
  ["typeof", TokenType.Typeof],
  ["delete", TokenType.Delete],
  ["as", TokenType.As],
]);

/**
 * The token carries the value itself, not the word, so the parser can use it directly.
 */
const LITERALS = new Map<string, [TokenType, number | boolean | null]>([
  ["NaN", [TokenType.NaN, Number.NaN]],
  ["null", [TokenType.Null, null]],
  ["true", [TokenType.Boolean, true]],
  ["false", [TokenType.Boolean, false]],
]);

/**
 * Has to contain whatever SIGN can match, except `..`, which is rejected before the lookup.
 */
const SIGNS = new Map<string, TokenType>([
  ["{", TokenType.LeftBrace],
  ["}", TokenType.RightBrace],
  ["(", TokenType.LeftPar],
  [")", TokenType.RightPar],
  ["[", TokenType.LeftBracket],
  ["]", TokenType.RightBracket],
  [",", TokenType.Comma],
  [":", TokenType.Colon],
  [";", TokenType.SemiColon],
  ["?", TokenType.QuestionMark],
  [".", TokenType.Period],
  ["...", TokenType.Params],
  ["+", TokenType.Plus],
  ["++", TokenType.Increment],
  ["+=", TokenType.AssignPlus],
  ["-", TokenType.Minus],
  ["--", TokenType.Decrement],
  ["-=", TokenType.AssignMinus],
  ["*", TokenType.Multiply],
  ["*=", TokenType.AssignMultiply],
  ["/", TokenType.Divide],
  ["/=", TokenType.AssignDivide],
  ["%", TokenType.Modulo],
  ["%=", TokenType.AssignModulo],
  ["|", TokenType.InclusiveOr],
  ["|=", TokenType.AssignInclusiveOr],
  ["||", TokenType.Or],
  ["&", TokenType.Combine],
  ["&=", TokenType.AssignCombine],
  ["&&", TokenType.And],
  ["^", TokenType.XOR],
  ["^=", TokenType.AssignXOR],
  ["<<", TokenType.Shi],
  ["<<=", TokenType.AssignShi],
  [">>", TokenType.Shr],
  [">>=", TokenType.AssignShr],
  ["!", TokenType.Not],
  ["!=", TokenType.NotEqual],
  ["=", TokenType.Assign],
  ["==", TokenType.Equal],
  [">", TokenType.Greater],
  [">=", TokenType.GreaterOrEqual],
  ["<", TokenType.Less],
  ["<=", TokenType.LessOrEqual],
]);

/**
 * Can match nothing at all. A block comment that isn't closed runs to the end of the script.
 */
const BLANK = /(?:[ \t\r\n]+|\/\/[^\n]*|\/\*(?:.*?\*\/|.*))*/sy;
const WORD = /[_$A-Za-z][_$A-Za-z0-9]*/y;
/**
 * The digits are optional so that a bare `0x` is reported, and not read as 0 followed by the name
 * `x`.
 */
const HEX = /0x[0-9a-fA-F]*/y;
const NUMBER = /[0-9][0-9.]*/y;
/**
 * Leaves out the closing quote. The match stops at the first character that doesn't fit, and
 * `readQuoted` judges that one.
 */
const QUOTED = /"[^"\\\r\n]*(?:\\["\\trn][^"\\\r\n]*)*|'[^'\\\r\n]*(?:\\['\\trn][^'\\\r\n]*)*/y;
/**
 * A doubled quote stands for one quote. The lookahead keeps the match from ending at the first
 * half of such a pair.
 */
const RAW = /@(?:"[^"]*(?:""[^"]*)*"(?!")|'[^']*(?:''[^']*)*'(?!'))/y;
/**
 * Longer signs come before their beginnings, as the first alternative that fits wins: `>>=` must
 * not be read as `>` and `>=`.
 */
const SIGN = /\.{1,3}|[{}()[\],:;?]|<<=?|>>=?|&&|\|\||\+\+|--|[-+*/%|&^!=<>]=?/y;

/** Each may begin a longer one, so its token is complete only after the next character. */
const OPEN_SIGNS = new Set([".", "+", "-", "*", "/", "%", "=", "&", "|", "^", "!", "<", ">", "<<", ">>"]);

const ESCAPES: Record<string, string> = { t: "\t", r: "\r", n: "\n" };

export class Lexer {
  private readonly text: string;
  private offset = 0;
  private line = 0;
  private lineStart = 0;
  /**
   * Index of the newline that ends the current line, or -1 when there are no more.
   */
  private lineEnd = 0;
  private tokens: Token[] = [];

  constructor(buffer: string) {
    // The added newline ends the last line and gives the last token a next character.
    this.text = `${buffer.replaceAll("\r\n", "\n")}\n`;
  }

  getTokens(): Token[] {
    // Starting over here lets the method be called again; each call fills a new array.
    this.offset = this.line = this.lineStart = 0;
    this.lineEnd = this.text.indexOf("\n");
    this.tokens = [];
    this.match(BLANK);
    while (this.offset < this.text.length) {
      this.readToken();
      this.match(BLANK);
    }
    return this.tokens;
  }

  private readToken() {
    const start = this.text[this.offset];
    if (start === '"' || start === "'") return this.readQuoted(start);
    if (start === "@") return this.readRaw();

    const word = this.match(WORD);
    if (word) return this.addWord(word);

    // Must be tried before NUMBER, which would take just the 0 of `0x1F`.
    const hex = this.match(HEX);
    if (hex === "0x") this.fail(this.offset);
    if (hex) return this.add(TokenType.Number, Number(hex), 1);

    const number = this.match(NUMBER);
    if (number) return this.add(TokenType.Number, Number.parseFloat(number), 1);

    const sign = this.match(SIGN);
    if (sign === "..") this.fail(this.offset);
    if (!sign) this.fail(this.offset);
    this.add(SIGNS.get(sign)!, sign, OPEN_SIGNS.has(sign) ? 1 : 0);
  }

  private addWord(word: string) {
    const literal = LITERALS.get(word);
    if (literal) return this.add(literal[0], literal[1], 1);
    // Only a space directly after the word makes it an accessor: `get size()` does, `get()` is a
    // method called `get`.
    const isAccessor = (word === "get" || word === "set") && this.text[this.offset] === " ";
    const accessor = word === "get" ? TokenType.Get : TokenType.Set;
    this.add(isAccessor ? accessor : (KEYWORDS.get(word) ?? TokenType.Identifier), word, 1);
  }

  private readQuoted(quote: string) {
    const body = this.match(QUOTED)!.slice(1);
    const end = this.text[this.offset];
    // A backslash here begins an unknown escape, so the character after it is reported.
    if (end !== quote) this.fail(end === "\\" ? this.offset + 1 : this.offset);
    this.offset++;
    // One pass over the text keeps an escaped backslash from joining the letter after it. Quotes
    // and backslashes aren't in ESCAPES and stand for themselves.
    const text = body.replace(/\\(.)/g, (_, char: string) => ESCAPES[char] ?? char);
    this.add(TokenType.String, text, 0);
  }

  private readRaw() {
    const quote = this.text[this.offset + 1]!;
    if (quote !== '"' && quote !== "'") this.fail(this.offset + 1);
    const raw = this.match(RAW);
    // Cuts off `@` and both quotes, then halves the doubled ones: `@"a""b"` gives `a"b`.
    if (raw) this.add(TokenType.String, raw.slice(2, -1).replaceAll(quote + quote, quote), 1);
    else this.offset = this.text.length; // the script ends before the quoted text is closed
  }

  private match(pattern: RegExp): string | undefined {
    pattern.lastIndex = this.offset;
    const found = pattern.exec(this.text)?.[0];
    this.offset += found?.length ?? 0;
    return found;
  }

  /**
   * The position is where reading stopped, including the character looked ahead at. `ab` at the
   * start of a longer line gets column 2 + 1 = 3, but directly before a newline it counts as
   * column 0 of the next line.
   */
  private add(type: TokenType, lexeme: Token["lexeme"], lookAhead: 0 | 1) {
    this.moveToLineOf(this.offset + lookAhead);
    this.tokens.push(new Token(type, lexeme, this.line, this.offset + lookAhead - this.lineStart));
  }

  private moveToLineOf(offset: number) {
    while (this.lineEnd !== -1 && this.lineEnd < offset) {
      this.line++;
      this.lineStart = this.lineEnd + 1;
      this.lineEnd = this.text.indexOf("\n", this.lineStart);
    }
  }

  private fail(offset: number): never {
    // Turns the offset into a count of characters read, so columns in messages start at 1; the
    // line, counted from 0, gets its 1 below.
    const read = offset + 1;
    this.moveToLineOf(read);
    const line = this.text.slice(this.lineStart, this.lineEnd + 1);
    throw new Error(
      `无效的字符 [${this.text[offset]}]  Line:${this.line + 1} Column:${read - this.lineStart} [${line}]`,
    );
  }
}
