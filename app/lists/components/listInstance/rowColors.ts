import type { AppTheme } from "../../../components/theme";
import { DUE_STATUS, type DueStatus } from "../dueStatus";

interface RowState {
  readonly isSelected: boolean;
  readonly dueStatus: DueStatus;
  /** The list is past its deadline, or the process has failed. */
  readonly isLate: boolean;
  readonly isRunningProcess: boolean;
}

/** The colours tell how urgent a list is. All texts stay readable on them, also on the blue of the open list. */
export const getRowColors = (
  { colors, dark }: AppTheme,
  { isSelected, dueStatus, isLate, isRunningProcess }: RowState,
) => {
  if (isSelected)
    return {
      background: colors.blue500,
      title: colors.white1,
      body: colors.white1,
      ring: colors.white1,
      unfilled: colors.blue300,
    };
  const isDueSoon = dueStatus === DUE_STATUS.DUE_SOON;
  return {
    background: isDueSoon ? (dark ? colors.yellow100 : colors.yellow300) : colors.surface,
    title: isLate ? colors.error : colors.text,
    body: isLate ? colors.error : isDueSoon ? colors.text : colors.textMuted,
    // Grey for a process: its ring is full in the last step, however warm the food still is, and green would mislead.
    ring: isLate ? colors.error : isRunningProcess ? colors.gray500 : colors.green700,
    unfilled: isLate ? colors.red100 : isDueSoon ? colors.surface : colors.gray300,
  };
};

export type RowColors = ReturnType<typeof getRowColors>;
