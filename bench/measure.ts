/** One way to a result. Only `run` is measured. */
export interface Way {
  readonly before?: () => Promise<unknown>;
  readonly run: () => unknown;
  /** What the run led to, where it does not give that itself. Both ways must come to the same. */
  readonly result?: () => Promise<unknown>;
  /** What counts in place of the time that the run took. */
  readonly amount?: () => Promise<number>;
}

export interface Ways {
  readonly product: Way;
  /** The plainest way to the same result. Without one the goal is an amount of its own. */
  readonly baseline?: Way;
  readonly close?: () => Promise<unknown>;
}

export type Place = "Node" | "Chromium";

export interface Comparison {
  readonly path: string;
  /** How many times as long as the baseline it may take. It is measured only where it has a goal. */
  readonly goal: Readonly<Partial<Record<Place, number>>>;
  /** Milliseconds if not given. */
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
  /** Of the two times, or of the product's own where there is no baseline. */
  readonly result: number;
}

const WARM_UPS = 2;
const ROUNDS = 9;

export const median = (values: readonly number[]): number =>
  values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)] ?? Number.NaN;

async function take(way: Way): Promise<{ amount: number; result: string }> {
  await way.before?.();
  // Rubbish of the other way would otherwise be cleared on this one's time.
  globalThis.gc?.();
  const start = performance.now();
  const given = await way.run();
  const milliseconds = performance.now() - start;
  const amount = way.amount ? await way.amount() : milliseconds;
  return { amount, result: JSON.stringify(way.result ? await way.result() : given) ?? "" };
}

async function measureOne({ path, goal, unit = "ms", prepare }: Comparison, place: Place): Promise<Measured> {
  const { product, baseline, close } = await prepare();
  const times: { product: number; baseline: number }[] = [];
  try {
    for (let round = -WARM_UPS; round < ROUNDS; round++) {
      const ours = await take(product);
      const plain = baseline && (await take(baseline));
      if (plain && plain.result !== ours.result)
        throw new Error(`${path}: ${ours.result.slice(0, 500)}\nshould be ${plain.result.slice(0, 500)}`);
      if (round >= 0) times.push({ product: ours.amount, baseline: plain?.amount ?? 1 });
    }
  } finally {
    await close?.();
  }
  return {
    path,
    place,
    goal: goal[place] ?? Number.NaN,
    unit,
    product: median(times.map((time) => time.product)),
    baseline: baseline && median(times.map((time) => time.baseline)),
    // Pair by pair, since the machine may be slower in one minute than in the next.
    result: median(times.map((time) => time.product / time.baseline)),
  };
}

/** `wanted` is part of a path, or empty for all. */
export async function measure(
  comparisons: readonly Comparison[],
  place: Place,
  wanted: string,
  report: (measured: Measured) => unknown,
): Promise<void> {
  for (const comparison of comparisons)
    if (comparison.goal[place] !== undefined && comparison.path.includes(wanted))
      await report(await measureOne(comparison, place));
}
