/*
 * Derives the label prep and products paths from the labels root.
 */
import { LABELS_ROOT } from "../../router/paths";

export const LABEL_PREP_PATH = `${LABELS_ROOT}/labelPrep`;
export const PRODUCTS_PATH = `${LABELS_ROOT}/products`;
