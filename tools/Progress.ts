/** Seconds, if the output isn't a terminal. */
const MESSAGE_INTERVAL = 5;

export class Progress {
  private seconds = 0;
  private readonly timer = setInterval(() => this.count(), 1000);

  constructor(private activity: string) {}

  update(activity: string) {
    this.activity = activity;
    if (this.seconds > 0) this.show();
  }

  end() {
    clearInterval(this.timer);
    if (process.stdout.isTTY) process.stdout.write("\r\x1b[K");
  }

  /** Called every second, so shorter work shows no progress. */
  private count() {
    this.seconds++;
    if (process.stdout.isTTY || this.seconds % MESSAGE_INTERVAL === 1) this.show();
  }

  private show() {
    const line = `${this.activity} … ${this.seconds} s`;
    if (process.stdout.isTTY) process.stdout.write(`\r\x1b[K${line}`);
    else console.log(line);
  }
}
