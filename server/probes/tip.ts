import { clock } from "../../app/platform/clock";

/** Degrees Celsius of the air in a kitchen. */
export const KITCHEN_AIR = 21;
/** Milliseconds that a hand takes from one food to the next. */
const WAY = 3000;
/** Milliseconds in which the difference to the surroundings shrinks to about a third. Air warms a tip slowly. */
const SLOWNESS = { air: 30_000, food: 1200 };

/** The tip of a probe, which takes its time to get as warm as what it is in. */
export class ProbeTip {
  #air = KITCHEN_AIR;
  #warmth = KITCHEN_AIR;
  #food = KITCHEN_AIR;
  /** When the tip gets into the food. Until then it is in the air. */
  #arrival = Number.POSITIVE_INFINITY;
  #seenAt = clock.now();

  /** Moves the tip through the air into another food. Without one it stays in the air. */
  moveInto(celsius?: number): void {
    this.read();
    this.#arrival = celsius === undefined ? Number.POSITIVE_INFINITY : clock.now() + WAY;
    this.#food = celsius ?? this.#air;
  }

  /** Carries the tip to where the air is colder or warmer. */
  carryInto(air: number): void {
    this.read();
    this.#air = air;
  }

  /** Changes the value at once; then it settles again. */
  jump(degrees: number): void {
    this.#warmth = this.read() + degrees;
  }

  read(): number {
    const now = clock.now();
    this.#approach(this.#air, SLOWNESS.air, Math.min(this.#arrival, now));
    this.#approach(this.#food, SLOWNESS.food, now);
    return this.#warmth;
  }

  #approach(celsius: number, slowness: number, until: number): void {
    if (until <= this.#seenAt) return;
    this.#warmth = celsius + (this.#warmth - celsius) * Math.exp((this.#seenAt - until) / slowness);
    this.#seenAt = until;
  }
}
