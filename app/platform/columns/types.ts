import type { ComponentType, ReactNode } from "react";
import type { StyleProp, ViewProps, ViewStyle } from "react-native";

// Columns of a table whose widths follow a finger at the display's rate: no cell is drawn anew for it.

interface ColumnsFrameProps {
  /** From a column's name to the width with which it starts. */
  readonly widths: Readonly<Record<string, number>>;
  readonly style?: StyleProp<ViewStyle>;
  readonly children: ReactNode;
}

interface ColumnCellProps extends ViewProps {
  readonly column: string;
}

interface ColumnHandleProps {
  readonly column: string;
  readonly minWidth: number;
  readonly maxWidth: number;
  readonly accessibilityLabel: string;
  readonly onDragChange: (isDragging: boolean) => void;
  readonly style?: StyleProp<ViewStyle>;
  readonly children: ReactNode;
}

export interface Columns {
  /** Holds the widths for all that is inside. */
  readonly ColumnsFrame: ComponentType<ColumnsFrameProps>;
  /** As wide as its column. */
  readonly ColumnCell: ComponentType<ColumnCellProps>;
  /** The handle with which people change a column's width. */
  readonly ColumnHandle: ComponentType<ColumnHandleProps>;
}
