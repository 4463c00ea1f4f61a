import { enumOf } from "../../core/records/enumOf";

// The modes of the reports, beside those of the lists.

export const MODES = enumOf("ALL", "MINE", "REVIEW", "GRAPHS", "MANAGE");
export type Mode = keyof typeof MODES;
/** For these nobody has to be signed in. */
export const openAccessModes: readonly Mode[] = [MODES.ALL, MODES.REVIEW, MODES.GRAPHS];

export const isManageMode = (mode: string | null | undefined): boolean => mode === MODES.MANAGE;
export const isReviewMode = (mode: string | null | undefined): boolean => mode === MODES.REVIEW;
