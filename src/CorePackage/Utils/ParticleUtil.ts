/*
 * Turns the text of a particle file into settings for a particle system. A regular expression
 * first collects keys and values as text, and a reader then converts them to numbers, pairs of
 * value and variance, colours and a kind of motion. Numbers that are missing or unreadable get a
 * default, so an incomplete description still gives settings.
 */
import { type Blend, type ParticleSettings, type ParticleSystem, reportError, type Spread } from "#engine";

export type ParticleDescription = Readonly<Record<string, string>>;

/** By the OpenGL constants of their source and destination factors, as particle files name them. */
const BLENDS: Record<string, Blend> = {
  "770,1": "add",
  "1,1": "add",
  "774,0": "multiply",
  "774,771": "multiply",
  "0,768": "multiply",
  "1,769": "screen",
  "775,1": "screen",
};

/**
 * The groups are the key, a flag and a text. Flags are elements without content, so the element's
 * name is the value. Keys of nested lists don't match and are left out.
 */
const ENTRY = /<key>([^<]*)<\/key>\s*(?:<(true|false)\s*\/>|<(?:real|integer|string)>([^<]*)<)/g;

/** Reads particle files, which are property lists. */
export class ParticleUtil {
  /** All simple values of the list. */
  static readDescription(file: string): ParticleDescription {
    return Object.fromEntries([...file.matchAll(ENTRY)].map(([, key, flag, value]) => [key, flag ?? value]));
  }

  /** Also starts the effect. */
  static initParticleAttribute(system: ParticleSystem, description: ParticleDescription) {
    system.settings = new DescriptionReader(description).read();
  }
}

class DescriptionReader {
  constructor(private readonly description: ParticleDescription) {}

  read(): ParticleSettings {
    const total = Math.trunc(this.number("maxParticles"));
    const life = this.spread("particleLifespan");
    // The default pair "770,771" isn't in `BLENDS` and so gives "normal", as other unlisted pairs
    // do.
    const blend = [this.number("blendFuncSource", 770), this.number("blendFuncDestination", 771)];
    // If the emission rate is missing or 0, it is chosen so that `total` particles appear within
    // one lifespan: 100 particles with a lifespan of 2 give 50. The cap keeps the rate finite when
    // the lifespan is 0.
    return {
      total,
      life,
      rate: this.number("emissionRate") || Math.min(total / life[0], Number.MAX_VALUE),
      duration: this.number("duration"),
      blend: BLENDS[blend.join()] ?? "normal",
      startColor: this.color("startColor"),
      endColor: this.color("finishColor"),
      startSize: this.spread("startParticleSize"),
      endSize: this.spread("finishParticleSize"),
      positionType: this.number("positionType", 1),
      area: [this.number("sourcePositionVariancex"), this.number("sourcePositionVariancey")],
      angle: this.spread("angle"),
      startSpin: this.spread("rotationStart"),
      endSpin: this.spread("rotationEnd"),
      motion: this.motion(),
    };
  }

  private motion(): ParticleSettings["motion"] {
    // A missing type is read as 0 and so means flight. Types other than 0 and 1 are reported and
    // leave `motion` undefined, but the other settings are still returned.
    const type = this.number("emitterType");
    if (type === 0)
      return {
        kind: "flight",
        gravity: [this.number("gravityx"), this.number("gravityy")],
        speed: this.spread("speed"),
        radial: this.spread("radialAcceleration", "radialAccelVariance"),
        tangential: this.spread("tangentialAcceleration", "tangentialAccelVariance"),
        pointsAhead: /^(true|1)$/i.test(this.description.rotationIsDir ?? ""),
      };
    if (type === 1)
      return {
        kind: "orbit",
        startRadius: this.spread("maxRadius"),
        endRadius: this.spread("minRadius"),
        turn: this.spread("rotatePerSecond"),
      };
    reportError("特效异常6009");
    return undefined;
  }

  private number(key: string, fallback = 0) {
    const number = Number.parseFloat(this.description[key] ?? "");
    return Number.isNaN(number) ? fallback : number;
  }

  /**
   * By default, "angle" is paired with "angleVariance". The two accelerations pass their own key
   * because theirs is abbreviated.
   */
  private spread(key: string, variance = `${key}Variance`): Spread {
    return [this.number(key), this.number(variance)];
  }

  /**
   * Scales fractions to 255, so 0.5 becomes 127.5. Here "Variance" stands before the part's name,
   * as in "startColorVarianceRed".
   */
  private color(key: string): ParticleSettings["startColor"] {
    const part = (name: string): Spread => [
      this.number(key + name) * 255,
      this.number(`${key}Variance${name}`) * 255,
    ];
    return [part("Red"), part("Green"), part("Blue"), part("Alpha")];
  }
}
