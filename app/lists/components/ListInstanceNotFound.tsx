import type { ReactNode } from "react";
import { EmptyState } from "../../components";
import { t } from "../../core/translator";

/** Shown when a path leads to a list or work order that is not there. */
export const ListInstanceNotFound = ({ children }: { readonly children?: ReactNode }) => (
  <EmptyState icon="clipboard-text-outline" header={t("Sorry, record not found.")}>
    {children}
  </EmptyState>
);
