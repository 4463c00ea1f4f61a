/** A product of a prep list as it is stored. */
interface PrepListFormula {
  readonly id: string;
  readonly minUnits?: number | null;
  /** The units that are needed when the sales are `sales`. */
  readonly numUnits?: number | null;
  readonly sales?: number | null;
  readonly round?: string | null;
  readonly shouldPrint?: boolean | null;
  readonly label: PreppedLabel;
}

interface PreppedLabel {
  readonly id: string;
  readonly name?: string | null;
  readonly unit?: string | null;
  /** Null until somebody has counted. */
  readonly unitsOnHand?: number | null;
}

const PREP_LIST_ITEM_STATUS = { print: "PRINT", complete: "COMPLETE", disabled: "DISABLED" } as const;
type PrepListItemStatus = (typeof PREP_LIST_ITEM_STATUS)[keyof typeof PREP_LIST_ITEM_STATUS];

/** A product of a prep list as it is shown. */
interface PrepListItem<Label extends PreppedLabel = PreppedLabel> {
  readonly formulaId: string;
  readonly label: Label;
  readonly name: string;
  readonly unit: string;
  readonly shouldPrint: boolean;
  /** The units that the list asks for at its usual sales. */
  readonly qty: number;
  readonly onHand: number | null;
  /** The units still to be prepped. Null until somebody has counted. */
  readonly needed: number | null;
  readonly status: PrepListItemStatus;
}

const formatCalculation = (value: number, round: PrepListFormula["round"]): number => {
  if (round === "up") return Math.ceil(value);
  return round === "down" ? Math.floor(value) : value;
};

function calcNeededLabels(formula: PrepListFormula, salesRevenue: number | null): number | null {
  const { unitsOnHand } = formula.label;
  if (unitsOnHand == null) return null;
  const usual = formula.numUnits ?? 0;
  // A formula without sales of its own doesn't follow the expected ones.
  const scaled =
    salesRevenue && formula.sales ? usual * (salesRevenue / formula.sales) : salesRevenue && usual;
  const target = Math.max(scaled ?? 0, formula.minUnits ?? 0);
  return Math.max(formatCalculation(target - unitsOnHand, formula.round), 0);
}

function derivePrepListItemStatus({
  onHand,
  needed,
}: Pick<PrepListItem, "onHand" | "needed">): PrepListItemStatus {
  if (needed) return PREP_LIST_ITEM_STATUS.print;
  return onHand === null ? PREP_LIST_ITEM_STATUS.disabled : PREP_LIST_ITEM_STATUS.complete;
}

interface Derived {
  readonly salesRevenue: number | null;
  readonly item: PrepListItem;
}
const derived = new WeakMap<PrepListFormula, Derived>();

/** Gives the same object while nothing has changed, so that its row isn't drawn again. */
export function derivePrepListItemFromFormula<Formula extends PrepListFormula>(
  formula: Formula,
  salesRevenue: number | null,
): PrepListItem<Formula["label"]> {
  const known = derived.get(formula);
  if (known?.salesRevenue === salesRevenue) return known.item;
  const { label } = formula;
  const counts = { onHand: label.unitsOnHand ?? null, needed: calcNeededLabels(formula, salesRevenue) };
  const item = {
    formulaId: formula.id,
    label,
    name: label.name ?? "",
    unit: label.unit ?? "",
    shouldPrint: formula.shouldPrint ?? true,
    qty: formula.numUnits ?? 0,
    ...counts,
    status: derivePrepListItemStatus(counts),
  };
  derived.set(formula, { salesRevenue, item });
  return item;
}
