import { clock, type TimerHandle } from "../../app/platform/clock";
import { type ScaleFormatName, scaleFormats } from "../../app/scale/scaleFormats";
import { scaleLines, type Weighed } from "./scaleLines";

export interface ScaleCondition {
  /** Grams that lie on the scale. */
  readonly load: number;
  /** Somebody leans on the table, so the value never settles. */
  readonly sways: boolean;
  readonly isPluggedIn: boolean;
  /** A worn scale shows 498 g for 500 g. */
  readonly isWorn: boolean;
  /** The form in which the scale writes its lines. */
  readonly format: ScaleFormatName;
}

const MOST_GRAMS = 15_000;
const WEAR = 0.996;
const SWAY = { share: 0.04, least: 8, period: 900 };

/** In milliseconds. */
const TIME_BETWEEN_LINES = 200;
const TIME_TO_SETTLE = 900;

/** A scale that exists only here. It talks all the time to whoever listens. */
export class VirtualScale {
  #condition: ScaleCondition = {
    load: 0,
    sways: false,
    isPluggedIn: true,
    isWorn: false,
    format: "mgT60Scale",
  };
  /** Grams that lay on the scale when its zero was set. */
  #zero = 0;
  #before = 0;
  #changedAt = 0;
  #attachments = 1;
  readonly #lines = new Set<() => void>();

  constructor(
    readonly serial: string,
    private readonly onChange: () => void = () => undefined,
  ) {}

  get condition(): ScaleCondition {
    return this.#condition;
  }
  /** The id of the port, a new one each time that the scale is plugged in. Undefined while it is not. */
  get portId(): string | undefined {
    return this.#condition.isPluggedIn ? `${this.serial}-${this.#attachments}` : undefined;
  }
  get isHeard(): boolean {
    return this.#lines.size > 0;
  }
  /** What the scale's own display shows. */
  get display(): string {
    const { grams, isOverloaded, isStable } = this.#weigh();
    if (isOverloaded) return "------";
    return `${grams.toFixed()} g${isStable ? "" : " ~"}`;
  }

  set(changes: Partial<ScaleCondition>): void {
    const before = this.#weigh().grams + this.#zero;
    const wasPluggedIn = this.#condition.isPluggedIn;
    this.#condition = { ...this.#condition, ...changes };
    if (changes.load !== undefined) {
      this.#before = before;
      this.#changedAt = clock.now();
    }
    if (wasPluggedIn && !this.#condition.isPluggedIn) {
      this.#attachments += 1;
      for (const end of this.#lines) end();
    }
    this.onChange();
  }
  /** Presses the scale's own button for zero. */
  setZero(): void {
    this.#zero += this.#weigh().grams;
    this.onChange();
  }

  /**
   * Writes lines to somebody who listens. At another speed than its own they are noise. Gives the function that ends
   * it.
   */
  talk(baudRate: number, tell: (piece: string) => void, onEnd: () => void = () => undefined): () => void {
    let rest = "";
    let count = 0;
    const say = () => {
      const { format } = this.#condition;
      const line = `${scaleLines[format](this.#weigh())}\r\n`;
      // Adapters cut lines anywhere.
      const cut = (5 * ++count) % line.length;
      const piece = rest + line.slice(0, cut);
      rest = line.slice(cut);
      tell(baudRate === scaleFormats[format].baudRate ? piece : piece.replaceAll(/./gs, "\u00FE"));
    };
    const timer: TimerHandle = clock.setInterval(say, TIME_BETWEEN_LINES);
    const stop = () => {
      clock.clearInterval(timer);
      this.#lines.delete(end);
    };
    const end = () => {
      stop();
      onEnd();
    };
    this.#lines.add(end);
    return stop;
  }

  #weigh(): Weighed {
    const { load, sways, isWorn } = this.#condition;
    const now = clock.now();
    const settled = Math.min(1, (now - this.#changedAt) / TIME_TO_SETTLE);
    const sway = sways
      ? Math.max(SWAY.least, load * SWAY.share) * Math.sin((2 * Math.PI * now) / SWAY.period)
      : 0;
    const there = this.#before + (load * (isWorn ? WEAR : 1) - this.#before) * settled;
    return {
      grams: Math.round(there + sway - this.#zero),
      isStable: settled === 1 && !sways,
      isOverloaded: load > MOST_GRAMS,
    };
  }
}
