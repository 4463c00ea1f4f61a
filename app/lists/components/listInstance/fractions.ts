export interface Fraction {
  readonly fractionString: string;
  /** Between 0 and 1. */
  readonly fractionNumeric: number;
}

const toFraction = (done: number, total: number): Fraction => ({
  fractionString: `${done}/${total}`,
  fractionNumeric: total === 0 ? 0 : done / total,
});

export const getFractionCompleted = (incompleteCount: number, completeCount: number): Fraction =>
  toFraction(completeCount, completeCount + incompleteCount);

interface Checkpoints {
  readonly currentStateNumber?: number | null;
  readonly totalStatesCount?: number | null;
}

/** How many of its steps a process has completed. */
export const getCheckpointFraction = ({ currentStateNumber, totalStatesCount }: Checkpoints): Fraction =>
  toFraction(currentStateNumber ?? 0, totalStatesCount ?? 0);
