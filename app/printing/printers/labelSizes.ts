import { call, fork, put, type SagaGenerator, select } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { UTILITY_LABELS_SIZE } from "../../core/equipment";
import { logLabels } from "../../core/logging";
import { dbManager, followTablesInTask } from "../../database";
import type { LabelMediaConfig } from "../../database/repositories/LabelMediaRepository";
import { getLabelSize } from "../../peripherals/printers/labelSize";
import {
  hydrateData,
  type LabelSizeEntry,
  type LabelSizes,
  selectPrinterLabelSizes,
} from "../../peripherals/state/printerLabelSizes";

/**
 * Whether a template has a size that can be chosen. Continuous stock has none, nor have labels that take the size of
 * the paper.
 */
const hasSize = (size?: number | null): size is number => Boolean(size) && size !== UTILITY_LABELS_SIZE;

const toEntry = ({
  id,
  name: label,
  virtual,
  width,
  height,
  labelCount,
  printSpeed,
  printDarkness,
  separation,
}: LabelMediaConfig): readonly (readonly [string, LabelSizeEntry])[] => {
  if (!hasSize(width) || !hasSize(height)) return [];
  const entry = { label, virtual, width, height, labelCount };
  if (virtual || !id) return [[getLabelSize(width, height), entry]];
  return [[id, { ...entry, id, printSpeed, printDarkness, separation }]];
};

const toLabelSizes = (rows: readonly LabelMediaConfig[]): LabelSizes =>
  Object.fromEntries(rows.flatMap(toEntry));

const getMedia = () => dbManager.connections.read.getRepository("LabelMedia");

export const readLabelSizes = async (): Promise<LabelSizes> => toLabelSizes(await getMedia().getConfigs());
const readStocks = async (): Promise<LabelSizes> => toLabelSizes(await getMedia().getStocks());

/** Reads stocks, and maybe sizes, into the store. Sizes that were there stay, stocks are as the office has them now. */
function* takeOver(read: () => Promise<LabelSizes>): SagaGenerator<void> {
  const known = Object.entries(yield* select(selectPrinterLabelSizes));
  const sizes = Object.fromEntries(known.filter(([, { virtual }]) => virtual));
  const { err, res: current } = yield* effectResult(() => call(read));
  if (err) logLabels.error("LABEL_SIZES_NOT_READ", err);
  else yield* put(hydrateData({ ...sizes, ...current }));
}

/** Without the sizes: to count their labels takes a while, and this is done after each print. */
export const takeOverStocks = (): SagaGenerator<void> => takeOver(readStocks);

/** Keeps the sizes of the location's labels in the store. Later changes of stocks are left to `followPrinters`. */
export function* printerLabelSizeSaga(): SagaGenerator<void> {
  yield* fork(followTablesInTask, ["DateCodeTemplate"], () => takeOver(readLabelSizes));
  yield* takeOver(readLabelSizes);
}
