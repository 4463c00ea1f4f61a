import type { ReactNode } from "react";
import { Loader } from "../../components";

interface Props {
  /** Something is read or saved. */
  readonly isLoading: boolean;
  readonly children: ReactNode;
}

/** Stands in place of what would be out of date in a moment. */
export const SensorsLoadingCover = ({ isLoading, children }: Props) => (isLoading ? <Loader /> : children);
