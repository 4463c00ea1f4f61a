import { RefreshControl } from "react-native";
import type { PullToRefresh as PullToRefreshType } from "./types";

export type * from "./types";

export const PullToRefresh: PullToRefreshType = ({ color, ...rest }) => (
  <RefreshControl {...rest} colors={[color]} tintColor={color} />
);
