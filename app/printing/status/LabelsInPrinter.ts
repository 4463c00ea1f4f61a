import type { HeldLabels } from "../../peripherals/zebra/hostStatus";
import type { PrintObject } from "../queue/PrintObject";

/** A label with its copies, as a printer was sent it. */
export interface SentLabel {
  readonly jobId: string;
  readonly name: string;
  readonly copies: number;
  /** The printer has said that it holds it. */
  readonly wasHeld?: boolean;
}

/** The labels of a job, in the order in which it sends them. */
export const labelsOf = ({ id, jobs, isCollated, numberToPrint }: PrintObject): readonly SentLabel[] => {
  const set = jobs.map(({ label }) => ({
    jobId: id,
    name: label.name,
    copies: isCollated ? 1 : numberToPrint,
  }));
  return isCollated ? Array.from({ length: numberToPrint }, () => set).flat() : set;
};

/** What a printer was sent, and how much of it has come out. */
export class LabelsInPrinter {
  #waiting: readonly SentLabel[] = [];
  #isAway = false;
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

  add(labels: readonly SentLabel[]): void {
    this.#waiting = [...this.#waiting, ...labels];
    for (const { jobId } of labels) this.#jobs.add(jobId);
  }

  /** Somebody has removed the printer. */
  forget(): void {
    this.#waiting = [];
  }

  /** The printer doesn't answer. */
  miss(): void {
    this.#isAway = true;
  }

  /**
   * Takes the printer's answer: the latest labels are those that it still holds. Gives those that it held before it was
   * away and has forgotten since, which may never have come out: it may have been without power.
   */
  hear({ copies, formats }: HeldLabels): readonly SentLabel[] {
    const next = this.#waiting.length - formats - 1;
    const labels = this.#waiting.map((label, at) => {
      const left = at > next ? label.copies : at === next ? Math.min(label.copies, copies) : 0;
      return { label, left };
    });
    this.#waiting = labels.flatMap(({ label, left }) =>
      left > 0 ? { ...label, copies: left, wasHeld: true } : [],
    );
    const gone = labels.flatMap(({ label, left }) => (left > 0 ? [] : label));
    // What it holds after a restart was sent since.
    const mayHaveRestarted = this.#isAway && !labels.some(({ label, left }) => label.wasHeld && left > 0);
    this.#isAway = false;
    if (mayHaveRestarted) return gone.filter(({ wasHeld }) => wasHeld);
    for (const { name } of gone) this.printed.add(name);
    return [];
  }
}
