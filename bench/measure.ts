/** One way to reach a result. Only the time of `run` is measured. */
export interface Way {
  readonly before?: () => Promise<unknown>;
  readonly run: () => unknown;
  /** Gives the result if `run` doesn't return it. Product and baseline must have the same. */
  readonly result?: () => Promise<unknown>;
  /** Gives an amount to compare instead of the time, for example a number of bytes. */
  readonly amount?: () => Promise<number>;
}

export interface Ways {
  readonly product: Way;
  /** The plainest way to the same result. Without it, the goal is an amount instead of a ratio. */
  readonly baseline?: Way;
  readonly close?: () => Promise<unknown>;
}

export type Place = "Node" | "Chromium";

export interface Comparison {
  readonly path: string;
  /** How many times the baseline's time the product may take, by place. Places without a goal aren't measured. */
  readonly goal: Readonly<Partial<Record<Place, number>>>;
  /** The unit of the amount, milliseconds by default. */
  readonly unit?: string;
  readonly prepare: () => Promise<Ways>;
}

export interface Measured {
  readonly path: string;
  readonly place: Place;
  readonly goal: number;
  readonly unit: string;
  readonly product: number;
  readonly baseline?: number;
  /** The product's amount divided by the baseline's, or the product's own without a baseline. */
  readonly result: number;
}

/** A comparison that could not be made. The others go on. */
export interface Failed {
  readonly path: string;
  readonly place: Place;
  readonly failure: string;
}

/** Milliseconds for each step of a comparison: what takes longer waits for something that never comes. */
const LONGEST_STEP = 120_000;

async function inTime<Result>(work: Promise<Result>): Promise<Result> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error("It never ends.")), LONGEST_STEP);
  });
  return Promise.race([work, late]).finally(() => clearTimeout(timer));
}

const WARM_UPS = 2;
const ROUNDS = 9;

export const median = (values: readonly number[]): number =>
  values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)] ?? Number.NaN;

async function take(way: Way): Promise<{ amount: number; result: string }> {
  await way.before?.();
  // Clears the garbage that the other way has left, so that it isn't collected during this one.
  globalThis.gc?.();
  const start = performance.now();
  const given = await way.run();
  const milliseconds = performance.now() - start;
  const amount = way.amount ? await way.amount() : milliseconds;
  return { amount, result: JSON.stringify(way.result ? await way.result() : given) ?? "" };
}

async function measureOne({ path, goal, unit = "ms", prepare }: Comparison, place: Place): Promise<Measured> {
  const { product, baseline, close } = await inTime(prepare());
  const times: { product: number; baseline: number }[] = [];
  try {
    for (let round = -WARM_UPS; round < ROUNDS; round++) {
      const ours = await inTime(take(product));
      const plain = baseline && (await inTime(take(baseline)));
      if (plain && plain.result !== ours.result)
        throw new Error(`${ours.result.slice(0, 500)}\nshould be ${plain.result.slice(0, 500)}`);
      if (round >= 0) times.push({ product: ours.amount, baseline: plain?.amount ?? 1 });
    }
  } finally {
    // What has failed before is worth more to know, and what was measured holds.
    if (close) await inTime(close()).catch(() => {});
  }
  return {
    path,
    place,
    goal: goal[place] ?? Number.NaN,
    unit,
    product: median(times.map((time) => time.product)),
    baseline: baseline && median(times.map((time) => time.baseline)),
    // The median of the ratios of each pair, since the machine may be slower in one minute than in the next.
    result: median(times.map((time) => time.product / time.baseline)),
  };
}

/** Measures all comparisons whose path contains `wanted`. An empty text means all. */
export async function measure(
  comparisons: readonly Comparison[],
  place: Place,
  wanted: string,
  report: (row: Measured | Failed) => unknown,
): Promise<void> {
  for (const comparison of comparisons) {
    const { path, goal } = comparison;
    if (goal[place] === undefined || !path.includes(wanted)) continue;
    const fail = (error: unknown): Failed => ({ path, place, failure: String(error) });
    await report(await measureOne(comparison, place).catch(fail));
  }
}
