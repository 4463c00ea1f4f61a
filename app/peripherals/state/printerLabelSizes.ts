import { createAction, createSelector } from "@reduxjs/toolkit";
import { isDeepEqual } from "../../core/records/isDeepEqual";
import { createReducer } from "../../core/store/createReducer";
import type { State } from "../../core/store/state";
import { compareLabelSizes } from "../printers/labelSize";

/**
 * Something that a printer can be loaded with: a stock from the database, or a size that some labels of the location
 * have.
 */
export interface LabelSizeEntry {
  readonly label: string | null;
  /** 1 for a size without a stock. */
  readonly virtual: 0 | 1;
  /** Inches. */
  readonly width: number;
  readonly height: number;
  /** For a size: how many labels have it. */
  readonly labelCount: number;

  // The following fields are only set for a stock.

  readonly id?: string;
  readonly printSpeed?: number | null;
  readonly printDarkness?: number | null;
  readonly separation?: string | null;
}

/** By the id of the stock, or by the text of the size. */
export type LabelSizes = Readonly<Record<string, LabelSizeEntry>>;

export const hydrateData = createAction<LabelSizes>("PRINTER_LABEL_SIZES__HYDRATE");

const initialState: LabelSizes = {};

export const printerLabelSizesReducer = createReducer(initialState, (builder) =>
  // They are read again after each print.
  builder.addCase(hydrateData, (sizes, { payload }) => (isDeepEqual(sizes, payload) ? sizes : payload)),
);

declare module "../../core/store/state" {
  interface State {
    readonly printerLabelSizes: LabelSizes;
  }
}

export const selectPrinterLabelSizes = ({ printerLabelSizes }: State): LabelSizes => printerLabelSizes;

const selectSortedLabelSizes = createSelector(selectPrinterLabelSizes, (sizes) =>
  Object.values(sizes).toSorted(compareLabelSizes),
);

export const selectLabelSizesGroupedByVirtual = createSelector(selectSortedLabelSizes, (sizes) => ({
  profiles: sizes.filter(({ virtual }) => !virtual),
  virtual: sizes.filter(({ virtual }) => virtual),
}));

export const selectProfileByIdOrSize = (state: State, key?: string | null): LabelSizeEntry | undefined =>
  selectPrinterLabelSizes(state)[key ?? ""];

export const selectVirtualLabelSizes = createSelector(selectPrinterLabelSizes, (sizes) =>
  Object.values(sizes).filter(({ virtual }) => virtual),
);
