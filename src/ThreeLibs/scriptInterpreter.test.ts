import { beforeEach, describe, expect, test, vi } from "vitest";
import { lx, run } from "./index";

let global: Record<string, any>;
beforeEach(() => {
  global = { Math, log: vi.fn() };
});

const result = (body: string) => run(`class Main { public work() { ${body} } }`, "Main", global).work();

const logged = (body: string) => {
  run(`class Main { constructor() { ${body} } }`, "Main", global);
  return global.log.mock.calls.map(([value]: [unknown]) => value);
};

const tokens = (code: string) => new lx.Lexer(code).getTokens();

describe("reading the tokens of a script", () => {
  test.each<[string, string, unknown[]]>([
    ["nothing but blanks and comments", " \t\r\n// a\n/* b */ /*/ c */", []],
    ["a comment closed by two stars", "/** a **/ b /***/ c", ["Identifier b", "Identifier c"]],
    ["a comment that is never closed", "a /* b", ["Identifier a"]],
    [
      "signs, the longest first",
      "a>>=b...===",
      ["Identifier a", "AssignShr >>=", "Identifier b", "Params ...", "Equal ==", "Assign ="],
    ],
    [
      "get and set as keywords only before a single space",
      "get a get\tb set(",
      ["Get get", "Identifier a", "Identifier get", "Identifier b", "Identifier set", "LeftPar ("],
    ],
    [
      "numbers",
      "007 1.2.3 0x1Fg 5px 0X1",
      [
        "Number 7",
        "Number 1.2",
        "Number 31",
        "Identifier g",
        "Number 5",
        "Identifier px",
        "Number 0",
        "Identifier X1",
      ],
    ],
    ["texts with escapes", String.raw`"a\"\\\t\n'" 'é\''`, ["String a\"\\\t\n'", "String é'"]],
    ["raw texts", `@"a""\\\nb" @'''' @"open`, ['String a"\\\nb', "String '"]],
    ["literals", "null true NaN nullable", ["Null null", "Boolean true", "NaN NaN", "Identifier nullable"]],
  ])("%s", (_case, code, expected) =>
    expect(tokens(code).map(({ name, lexeme }) => `${name} ${lexeme}`)).toEqual(expected),
  );

  test("a token that needs the next character to be recognised ends one column later", () =>
    expect(tokens("a=b\n+=").map(({ line, index }) => [line, index])).toEqual([
      [0, 2],
      [0, 3],
      [1, 0],
      [1, 2],
    ]));

  test.each([
    ["a letter outside ASCII", "a = ä;", "[ä]  Line:1 Column:5 [a = ä;\n]"],
    ["a text that runs into the next line", 'a\n"b\nc', "[\n]  Line:3 Column:0 [c\n]"],
    ["an escape that does not exist", String.raw`"\'"`, "[']  Line:1 Column:3"],
    ["a hex number without digits", "0xg", "[g]  Line:1 Column:3"],
    ["two dots", "a..b", "[b]  Line:1 Column:4"],
    ["an at-sign alone", "@b", "[b]  Line:1 Column:2"],
  ])("fails at %s", (_case, code, message) => expect(() => tokens(code)).toThrow(`无效的字符 ${message}`));
});

describe("expressions in a script", () => {
  test.each<[string, unknown]>([
    ["1 + 2 * 3 == 7", true],
    ["10 - 4 - 3", 3],
    ["true || false && false", false], // `||` and `&&` are evaluated from left to right
    ["6 | 4 - 3", 7],
    ["-(-2)", 2],
    ["!!'a'", true],
    ["1 + '2'", "12"],
    ["-7 % 3", -1],
    ["1 << 33", 2],
    ["null == missing", true],
    ["0 == null", false],
    ["0 || 'a'", "a"],
    ["0 && log()", 0],
    ["false ? 1 : true ? 2 : 3", 2],
    ["typeof 1 == 'number'", "boolean"], // `==` binds more tightly than `typeof`: `typeof (1 == 'number')`
    ["(typeof 1) == 'number'", true],
    ["[1, 'b', [3],].length", 3],
    ["'abc'[1].length", 1],
    ["{ a: 1, 'b c': 2, 3: 4, static: 5 }", { a: 1, "b c": 2, 3: 4, static: 5 }],
    ["function (a, b = 2, ...rest) { return [a, b, rest]; }(0, missing, 3, 4)", [0, 2, [3, 4]]],
    ["(new Math.constructor()) instanceof Math.constructor", true],
  ])("%s", (code, value) => expect(result(`return (${code});`)).toEqual(value));

  test.each([
    ["'3' - 1", "运算符[左边]必须是number类型"],
    ["5 - '1'", "运算符[右边]必须是number类型"],
    ["-'a'", "Script Object Type [undefined] is cannot use [-] sign"],
    ["missing.deep.call()", "Cannot read property 'call' of undefined"],
    ["Math.PI()", "'PI' is not a function"],
    ["new Missing(1)", "Cannot read property 'Missing' of undefined"],
    ["new Missing", "要实例化的类[undefined]不存在"],
  ])("%s fails", (code, message) => expect(() => result(`return ${code};`)).toThrow(message));

  test("reading or writing a member of null or undefined does nothing in a script", () => {
    global.a = { b: null, text: "" };
    expect(result("a.b.c = 1; a.b.c.d = 2; return [a.b.c, a.text.length, missing.x];")).toEqual([
      null,
      "",
      undefined,
    ]);
    expect(global.a).toEqual({ b: null, text: "" });
  });

  test("compound assignments and increments", () => {
    expect(result("var i = 1; return [i++, ++i, i--, i];")).toEqual([1, 3, 3, 2]);
    expect(result("var s = 'a'; s += 1; var x, y; x = y = 5; x *= 3; return [s, x, y];")).toEqual([
      "a1",
      15,
      5,
    ]);
    // `i++` is evaluated only once.
    expect(result("var i = 0; var list = [1, 1]; list[i++] += 5; return [i, list];")).toEqual([1, [6, 1]]);
  });

  test.each([
    ["var n = 1; n += '1';", "[+= -=...]值只能为 number类型"],
    ["var n = 1; n &= 1;", "Double不支持的运算符 30"],
    ["var s = ''; s -= 1;", "string类型只支持[+=]赋值操作"],
    ["var o = null; o += 1;", "[+= -=...]左边值只能为number或者string"],
    ["var s = 'a'; s++;", "++或者--只能应用于Number类型"],
  ])("%s fails", (code, message) => expect(() => result(code)).toThrow(message));

  test("assigning undefined removes the member, as does delete", () => {
    global.o = { a: 1, b: 2, c: 3 };
    expect(
      result("o.a = missing; delete o.b; var keys = ''; for (var k in o) { keys += k; } return keys;"),
    ).toBe("c");
  });
});

describe("variables in a script", () => {
  test("assigning to an unknown name creates a variable in the block and never changes the global object", () => {
    global.x = 1;
    expect(result("if (true) { x = 5; log(x); } return x;")).toBe(1);
    expect(global.log).toHaveBeenCalledWith(5);
    expect(global.x).toBe(1);
  });

  test("a variable that holds undefined can be assigned in an inner block", () =>
    expect(result("var x = missing; if (!x) { x = 5; } return x;")).toBe(5));

  test("each call has its own variables, also with recursion and closures", () => {
    global.later = [];
    const code = `
      var fib = function (n) { if (n < 2) { return n; } return fib(n - 1) + fib(n - 2); };
      var remember = function (n) { later.push(function () { return n; }); };
      remember(1); remember(2);
      return fib(10);`;
    expect(result(code)).toBe(55);
    expect(global.later.map((get: () => number) => get())).toEqual([1, 2]);
  });

  test("names are looked up in variables, members of `this`, the module and the global object", () => {
    global.where = "global";
    const code = `module a.b {
      class Other { static where = "static"; }
      class Main { where = "own"; other() { return Other.where; } read() { return where; }
        callByName() { return read(); } }
    }`;
    const main = run(code, "a.b.Main", global);
    expect([main.read(), main.other()]).toEqual(["own", "static"]);
    delete main.where;
    expect(main.read()).toBe("global");
    global.a.b.where = "module";
    expect(main.read()).toBe("module");
    expect(() => main.callByName()).toThrow("Cannot read property 'read' of undefined");
  });
});

describe("statements in a script", () => {
  test.each<[string, string, unknown[]]>([
    [
      "while",
      "var i = 0; while (true) { i++; if (i == 2) { continue; } if (i > 3) { break; } log(i); }",
      [1, 3],
    ],
    [
      "for with three parts",
      "for (var i = 0, n = 4; i < n; i++) { if (i == 1) { continue; } log(i); }",
      [0, 2, 3],
    ],
    ["for without parts", "var i = 0; for (;;) { i++; if (i > 2) { break; } } log(i);", [3]],
    [
      "counting",
      "for (i = 1, 3) { log(i); i = 9; } for (i = 3, 1) { log(i); } for (i = 0, 4, 2) { log(i); }",
      [1, 2, 3, 0, 2, 4],
    ],
    [
      "keys",
      "for (var k: string in { b: 1, 2: 0, a: 1 }) { log(k); } for (var k in 'xy') { log(k); } for (var k in null) { log(k); }",
      ["2", "b", "a", "0", "1"],
    ],
    ["if", "if (0) { log(1); } else if ('') { log(2); } else { log(3); }", [3]],
    [
      "a switch runs every matching case",
      "switch (1) { case '1': case 2: log('a'); break; case 1: log('b'); break; default: log('c'); break; }",
      ["a", "b"],
    ],
    [
      "a switch without a matching case",
      "switch (5) { case 1: log('a'); break; default: log('c'); break; }",
      ["c"],
    ],
    ["break in a try", "for (i = 0, 9) { try { if (i == 1) { break; } } catch (e) { } log(i); }", [0]],
    ["a thrown value", "try { throw 5; } catch (e: any) { log(e); }", [5]],
    [
      "a function that is called at once",
      "(function () { log(1); })(); function () { log(2); }(); (log(3); log(4));",
      [1, 2, 3, 4],
    ],
    ["as", "var x = 5 as Number; log(x) as Object;", [5]],
  ])("%s runs as expected", (_case, code, expected) => expect(logged(code)).toEqual(expected));

  test("return leaves all enclosing loops and try blocks", () =>
    expect(
      result("for (var k in [1, 2]) { try { while (true) { return k; } } catch (e) { } } return 'end';"),
    ).toBe("0"));

  test.each([
    ["break;", "this block is not support break"],
    ["while (true) { function () { continue; }(); }", "this block is not support continue"],
    ["for (i = 0, 'a') { }", "forsimple 最大值必须是number"],
  ])("%s fails when it runs", (code, message) => expect(() => result(code)).toThrow(message));
});

describe("syntax that scripts can't use", () => {
  test.each([
    ["if (a) b();", "Left brace '{' expected."],
    ["switch (a) { case 1: b(); case 2: c(); break; }", "不支持的语法 "],
    ["x ? f() : g();", "语法不支持起始符号为 x"],
    ["var f = function (a,) { };", "Unexpected token ')' in function declaration."],
    ["for (var i = 0, 10) { }", "不支持的语法 "],
    ["private x;", "方法内的声明不支持private "],
    ["f(1 2);", "Comma ',' or right parenthesis ')' expected in function declararion."],
    ["++f();", "++ 或者 -- 只支持变量的操作"],
    ["const x = 1;", "不支持的语法 "],
    ["while (true) {", "Unexpected end of token stream."],
  ])("the unsupported script %s throws an error", (code, message) => {
    expect(() => run(`class Main { constructor() { ${code} } }`, "Main", global)).toThrow(message);
    expect(global).not.toHaveProperty("Main");
  });

  test("errors contain their position in the script", () => {
    const fail = (code: string) => {
      global = {};
      try {
        run(code, "Main", global);
      } catch (error) {
        return error;
      }
    };
    expect(fail("class Main {\n foo(5) {} }")).toMatchObject({
      name: "脚本解析错误",
      message: " 行数:2  列数:7  标记:Number  关键字[5]\n\tUnexpected token '5' in function declaration.",
    });
    expect(fail("class Main { constructor() { var a = 'x'; a++; } }")).toMatchObject({
      name: "脚本执行错误",
      message: expect.stringMatching(/^ 行数:1 {2}列数:\d+ {2}标记:Identifier {2}关键字\[a\]\n\t/),
    });
    expect(fail("class Other { }")).toBe("不存在的类：Main，请检查类路径是否正确，并且是否已经载入");
  });
});

describe("classes in a script", () => {
  test("classes have fields, methods, accessors and static members", () => {
    const code = `export class Main {
      public static count: number = 2;
      static make(): Main { return new Main(count, this.count); }
      private first = 1; second = first + 1; list: string[]; callback: (a: number) => void = null;
      constructor(public_, b) { this.sum = public_ || b; }
      get double() { return this.sum * 2; }
      set double(value) { this.sum = value / 2; }
    }`;
    const Main = run(code, "Main", global, false);
    const made = Main.make();
    expect(made).toMatchObject({ first: 1, second: 2, list: null, callback: null, sum: 2, double: 4 });
    made.double = 10;
    expect(made.sum).toBe(5);
    expect([Main.name, made.constructor, new Main(7).sum]).toEqual(["Main", Main, 7]);
  });

  test("a base constructor runs once, with the arguments of super, before the fields are initialised", () => {
    const made = run(
      `class A { a = log("A fields"); constructor(x) { log("A " + x); } who() { return "A"; } }
       class B extends A { b = log("B fields"); constructor(x) { super(x + 1); log("B " + x); }
         who() { return "B" + super.who(); } }
       class C extends B { who() { return "C" + super.who(); } }
       class Main extends C { constructor() { super(1); } }`,
      "Main",
      global,
    );
    expect(global.log.mock.calls.flat()).toEqual(["A fields", "A 2", "B fields", "B 1"]);
    expect(made.who()).toBe("CBA");
    expect(made).toBeInstanceOf(global.A);
    expect([made[".classPath"], made[".super"]]).toEqual(["Main", global.C]);
  });

  test("a script class can extend a JavaScript class, even the one that it replaces", () => {
    class View {
      static shown = 0;
      static open() {
        return new this("opened");
      }
      title: string;
      ui: unknown;
      constructor(title: string) {
        this.title = title;
        this.ui = "made by a hook";
      }
      get label() {
        return `<${this.title}>`;
      }
      show() {
        return `show ${this.label}`;
      }
    }
    global.View = View;
    run(
      `class View extends View {
        ui; other;
        constructor(title) { super(title + "!"); this.title += "?"; }
        show() { return super.show() + super.label; }
      }`,
      "View",
      global,
      false,
    );
    const view = global.View.open();
    expect(global.View).not.toBe(View);
    expect(view).toBeInstanceOf(View);
    expect(view).toMatchObject({ ui: "made by a hook", other: null });
    expect(view.show()).toBe("show <opened!?><opened!?>");
    global.View.shown++;
    expect(View.shown).toBe(0);
    class Inner extends (global.View as typeof View) {}
    expect(new Inner("x")).toMatchObject({ title: "x!?" });
  });

  test("each class of a script is created once, and a later one of the same name wins", () => {
    global.log.mockImplementation((name: string) => name);
    const code = `class A { static id = log("A"); } class B extends A { } class C extends A { }
      class D { old = true; } class D { old = false; }`;
    expect(run(code, "D", global)).toMatchObject({ old: false });
    expect(global.log).toHaveBeenCalledTimes(1);
    expect(Object.getPrototypeOf(global.B)).toBe(global.A);
  });

  test("static fields can use their own class and later ones", () => {
    const Main = run(
      "module m { class Main { static one = new Main(); static two = new m.Later(5); } class Later { constructor(x) { this.x = x; } } }",
      "m.Main",
      global,
      false,
    );
    expect(Main.one).toBeInstanceOf(Main);
    expect(Main.two).toMatchObject({ x: 5, ".classPath": "m.Later" });
  });

  test.each([
    ["class A { } class Main extends A { constructor() { log(1); } }", "构造函数里面缺少super"],
    [
      "class Main extends Later { constructor() { super(); } } class Later { }",
      "Cannot read property 'super'",
    ],
    ["class Main extends a.b.C { }", "不存在的定义 a"],
    ["module m { }", "Class 'class' expected."],
  ])("%s fails", (code, message) => expect(() => run(code, "Main", global)).toThrow(message));
});

test("a patched method applies to all callers, and keeps its own `this` during other calls", () => {
  class Bag {
    count = 2;
    get size() {
      return this.count;
    }
    add(n: number) {
      this.count += n;
    }
  }
  global.Bag = Bag;
  const [bag, other] = [new Bag(), new Bag()];
  run(
    `class HotUpdate_GamePackage {
      public constructor() {
        var add = Bag.prototype.add;
        Bag.prototype.add = function (n) {
          var size = this.size;
          if (n == 1) { log(this.other.size); this.other.add(5); }
          this.added = n;
          this.count = size + n * 10;
        };
      }
    }`,
    "HotUpdate_GamePackage",
    global,
  );
  Object.assign(bag, { other });
  bag.add(1);
  expect(bag).toMatchObject({ count: 12, added: 1 });
  expect(other).toMatchObject({ count: 52, added: 5 });
});
