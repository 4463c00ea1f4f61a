import { t } from "../../core/translator";
import { TIME_TEMP_INSTANCES } from "../../items/navigation/paths";
import { LIST_CATEGORY } from "../../listEngine/constants";
import type { CategorySection } from "../../lists/components/columns/Section";
import { stringifyQuery } from "../../router/queryString";

interface Workflow {
  readonly id: string;
  readonly name?: string | null;
  /** Of all versions of the process. */
  readonly inProgressCount?: number | null;
  /** What its versions share. */
  readonly parent?: { readonly id: string } | null;
}

const getLabelWithCount = (label: string, count: number | null | undefined): string =>
  count ? `${label} (${count})` : label;

const showing = (workflowId: string, title: string): string =>
  `${TIME_TEMP_INSTANCES}?${stringifyQuery({ title, workflowId })}`;

export const getAllProcessesRoute = (): string =>
  showing(LIST_CATEGORY.ALL_TIME_TEMP_LOGS, t("All processes"));

export const getProcessCategories = (workflows: readonly Workflow[]): CategorySection => {
  const total = workflows.reduce((sum, { inProgressCount }) => sum + (inProgressCount ?? 0), 0);
  return {
    header: null,
    categories: [
      {
        key: LIST_CATEGORY.ALL_TIME_TEMP_LOGS,
        title: getLabelWithCount(t("All processes"), total),
        route: getAllProcessesRoute(),
      },
      ...workflows.map(({ id, name, inProgressCount, parent }) => ({
        key: id,
        title: getLabelWithCount(name ?? "", inProgressCount),
        route: showing(parent?.id ?? id, name ?? ""),
      })),
    ],
  };
};
