import type { ComponentType } from "react";
import type { ViewProps } from "react-native";

interface PullToRefreshProps extends ViewProps {
  readonly refreshing: boolean;
  readonly onRefresh: () => void;
  readonly color: string;
}

/** The `refreshControl` of a list or a scroll view: a pull at its top asks for what is new. */
export type PullToRefresh = ComponentType<PullToRefreshProps>;
