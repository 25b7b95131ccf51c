/** Seconds between two lines where a line can't be written anew. */
const PAUSE = 5;

/** Says what is being done and for how long: on a terminal in one line, elsewhere every few seconds. */
export class Progress {
  private seconds = 0;
  private readonly timer = setInterval(() => this.count(), 1000);

  constructor(private doing: string) {}

  tell(doing: string) {
    this.doing = doing;
    if (this.seconds > 0) this.show();
  }

  end() {
    clearInterval(this.timer);
    if (process.stdout.isTTY) process.stdout.write("\r\x1b[K");
  }

  /** What is over within a second says nothing. */
  private count() {
    this.seconds++;
    if (process.stdout.isTTY || this.seconds % PAUSE === 1) this.show();
  }

  private show() {
    const line = `${this.doing} … ${this.seconds} s`;
    if (process.stdout.isTTY) process.stdout.write(`\r\x1b[K${line}`);
    else console.log(line);
  }
}
