import { clock } from "../../app/platform/clock";

/** Degrees Celsius of a kitchen. */
const AIR = 21;
/** Milliseconds that a hand takes from one food to the next. */
const WAY = 3000;
/** Milliseconds after which about a third of the difference is left. */
const SLOWNESS = 1200;

/** The tip of a probe: takes its time to become as warm as what it is in. */
export class ProbeTip {
  #warmth = AIR;
  #surroundings = AIR;
  /** Until then it is in the air. */
  #arrival = 0;
  #seenAt = clock.now();

  /** Through the air, as it goes from pan to pan. Without a food it stays there. */
  moveInto(celsius: number = AIR): void {
    this.read();
    this.#surroundings = celsius;
    this.#arrival = clock.now() + WAY;
  }

  /** All at once, from where it settles again. */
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
