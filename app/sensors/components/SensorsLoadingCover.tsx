import type { ReactNode } from "react";
import { Loader } from "../../components";

interface Props {
  /** Something is being read or saved. */
  readonly isLoading: boolean;
  readonly children: ReactNode;
}

/** Hides its content while that is being read or saved, since it is about to change. */
export const SensorsLoadingCover = ({ isLoading, children }: Props) => (isLoading ? <Loader /> : children);
