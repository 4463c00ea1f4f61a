import { clock } from "../../app/platform/clock";

/** Degrees Celsius of the air in a kitchen. */
const AIR = 21;
/** Milliseconds that a hand takes from one food to the next. */
const WAY = 3000;
/** Milliseconds in which the difference to the surroundings shrinks to about a third. */
const SLOWNESS = 1200;

/** The tip of a probe, which takes its time to get as warm as what it is in. */
export class ProbeTip {
  #warmth = AIR;
  #surroundings = AIR;
  /** When the tip gets into its surroundings. Until then it is in the air. */
  #arrival = 0;
  #seenAt = clock.now();

  /** Moves the tip through the air into another food. Without one it stays in the air. */
  moveInto(celsius: number = AIR): void {
    this.read();
    this.#surroundings = celsius;
    this.#arrival = clock.now() + WAY;
  }

  /** Changes the value at once; then it settles again. */
  jump(degrees: number): void {
    this.#warmth = this.read() + degrees;
  }

  read(): number {
    const now = clock.now();
    this.#approach(AIR, Math.min(this.#arrival, now));
    this.#approach(this.#surroundings, now);
    return this.#warmth;
  }

  #approach(celsius: number, until: number): void {
    if (until <= this.#seenAt) return;
    this.#warmth = celsius + (this.#warmth - celsius) * Math.exp((this.#seenAt - until) / SLOWNESS);
    this.#seenAt = until;
  }
}
