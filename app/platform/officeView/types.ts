import type { ComponentType } from "react";

interface Props {
  readonly address: string;
}

/** Shows a text, table or presentation. Null where the system has nothing for it. */
export type OfficeView = ComponentType<Props> | null;
