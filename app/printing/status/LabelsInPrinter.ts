import type { HeldLabels } from "../../peripherals/zebra/hostStatus";
import type { PrintObject } from "../queue/PrintObject";

/** A label with its copies, as a printer was sent it. */
export interface SentLabel {
  readonly jobId: string;
  readonly name: string;
  readonly copies: number;
  /** When the printer has last confirmed that it has it. Milliseconds since 1970. */
  readonly time: number;
}

/** A label that may still be in the printer. */
interface WaitingLabel extends SentLabel {
  /** It was sent before the printer's last answer. */
  readonly isKnown?: boolean;
  /** How many labels of other devices the printer has certainly got after this one. */
  readonly others: number;
}

/** The labels of a job that were sent at these times, in this order, and to which printer. */
export const labelsOf = (
  { id: jobId, jobs, isCollated, numberToPrint }: PrintObject,
  times: readonly number[],
): readonly (SentLabel & { readonly printerId: string })[] =>
  times.flatMap((time, at) => {
    const job = jobs[at % jobs.length];
    if (!job) return [];
    const { label, printer } = job;
    return { jobId, name: label.name, copies: isCollated ? 1 : numberToPrint, time, printerId: printer.id };
  });

/**
 * What a printer was sent, and how much of it has come out. Other devices may print there too, and a printer only says
 * how many labels it holds. It prints them in their order, so a label has come out when it holds no more than came later.
 */
export class LabelsInPrinter {
  #waiting: readonly WaitingLabel[] = [];
  /** How many labels the printer held at its last answer, whosever they were. */
  #held = 0;
  /** When the printer was last asked and didn't answer. */
  #missed = 0;
  readonly #jobs = new Set<string>();

  /** The names of labels that have come out. */
  readonly printed = new Set<string>();

  constructor(labels: readonly SentLabel[] = []) {
    this.add(labels);
  }

  get isEmpty(): boolean {
    return this.#waiting.length === 0;
  }

  /** How many labels of each job wait. */
  get waiting(): Readonly<Record<string, number>> {
    const counts = Object.fromEntries([...this.#jobs].map((id) => [id, 0]));
    for (const { jobId, copies } of this.#waiting) counts[jobId] = (counts[jobId] ?? 0) + copies;
    return counts;
  }

  /** When the printer has last said that it has all of them. Milliseconds since 1970. */
  get time(): number {
    return Math.min(...this.#waiting.map(({ time }) => time));
  }

  add(labels: readonly SentLabel[]): void {
    this.#waiting = [...this.#waiting, ...labels.map((label) => ({ ...label, others: 0 }))];
    for (const { jobId } of labels) this.#jobs.add(jobId);
  }

  /** Somebody has removed the printer. */
  forget(): void {
    this.#waiting = [];
  }

  /** The printer was asked at this time and doesn't answer. */
  miss(time: number): void {
    this.#missed = time;
  }

  /**
   * Takes the printer's answer, when it was asked, and when it was switched on. One that doesn't tell may have restarted
   * whenever it was out of reach. Gives the labels that it had before that: nobody can know whether they have come out.
   *
   * An example: it was sent A, B and C, and has 2 copies to print with 1 label behind them. Then C waits, B has 2 copies
   * left, and A has come out.
   */
  hear({ copies, formats: behind }: HeldLabels, time: number, start = this.#missed): readonly SentLabel[] {
    // Where the device's clock was set back, nobody can know when that was.
    const mayBeLost = (label: SentLabel) => label.time < start || label.time > time;
    const lost = this.#waiting.filter(mayBeLost);
    const labels = this.#waiting.filter((label) => !mayBeLost(label));

    // If it held 2 labels, was sent 1 from here and holds 5 now, others have sent at least 2, which came after the first 2.
    const held = copies > 0 ? behind + 1 : behind;
    const sent = labels.filter(({ isKnown }) => !isKnown).length;
    const newOthers = Math.max(held - this.#held - sent, 0);
    this.#held = held;

    const heard = labels.map((label, at) => {
      const others = label.isKnown ? label.others + newOthers : label.others;
      const later = labels.length - at - 1 + others;
      const isBeingPrinted = later === behind;
      const left = isBeingPrinted ? Math.min(label.copies, copies) : later < behind ? label.copies : 0;
      return { ...label, copies: left, time, isKnown: true, others };
    });
    this.#waiting = heard.filter((label) => label.copies > 0);
    for (const label of heard) if (label.copies === 0) this.printed.add(label.name);
    return lost;
  }
}

/** By the printers' ids. A job may have labels for several. */
export type LabelsInPrinters = ReadonlyMap<string, LabelsInPrinter>;

/** How many labels of each job wait, in whichever printer. */
export const countWaiting = (printers: LabelsInPrinters): Readonly<Record<string, number>> => {
  const counts: Record<string, number> = {};
  for (const { waiting } of printers.values())
    for (const [jobId, count] of Object.entries(waiting)) counts[jobId] = (counts[jobId] ?? 0) + count;
  return counts;
};
