/*
 * Reads the active templates once and derives three filters from them: the templates themselves,
 * their priorities and their statuses. Templates are chosen by id. Priorities and statuses are
 * chosen by name, since options of several templates are gathered in groups, and a chosen name is
 * turned back into option ids before it reaches the filters.
 */
import { graphql } from "react-relay";
import { t } from "../../core/translator";
import { getConnectionNodes, type Query, useQuery } from "../../graphql/client";
import type { TemplateFilters_Query } from "./__generated__/TemplateFilters_Query.graphql";
import { FilterChip } from "./FilterChip";
import type { DashboardFilters, UpdateFilters } from "./filters";
import {
  getPriorityOrStatusOptions,
  getSelectedGroups,
  getSelectedItemOptionIds,
  getSelectionText,
  type OptionGroups,
  toOption,
} from "./options";

/**
 * Serves all three chips, so they load, fail and retry together. The option sets are needed for
 * the groups of priorities and statuses.
 */
const query = graphql`
  query TemplateFilters_Query($filter: WorkOrderTemplatesFilter, $sortOrder: OrderWorkOrderTemplatesInput) {
    allWorkOrderTemplates(filter: $filter, sortOrder: $sortOrder) {
      edges {
        node {
          id
          name
          priorityTemplateProperty {
            id
            optionSet {
              id
              itemOptions {
                id
                parentId
                value
              }
            }
          }
          statusTemplateProperty {
            id
            optionSet {
              id
              itemOptions {
                id
                parentId
                value
              }
            }
          }
        }
      }
    }
  }
`;

interface Props {
  readonly filters: DashboardFilters;
  readonly onUpdate: UpdateFilters;
}

/** The filters for templates, priorities and statuses. */
export const TemplateFilters = ({ filters, onUpdate }: Props) => {
  const { templateIds, priorityItemOptionParentIds, statusItemOptionParentIds } = filters;
  const result = useQuery<TemplateFilters_Query>(
    query,
    { filter: { isActive: true }, sortOrder: { orderBy: "name", orderDirection: "ASC" } },
    { online: true },
  );
  // Until the data is there the templates yield no groups, so priorities and statuses without a
  // selection stay hidden at first.
  const templates = getConnectionNodes(result.data?.allWorkOrderTemplates);
  const types = templates.map(toOption);
  return (
    <>
      <FilterChip
        title={t("Types")}
        label={getSelectionText(types, templateIds, {
          all: t("All types"),
          getCount: (selectedCount) => t("(%{selectedCount}) Types", { selectedCount }),
        })}
        options={types}
        selected={templateIds}
        query={result}
        onApply={(ids) => onUpdate({ templateIds: ids })}
      />
      <ItemOptionFilter
        title={t("Priorities")}
        all={t("All priorities")}
        groups={getPriorityOrStatusOptions(templates, "priorityTemplateProperty")}
        selectedIds={priorityItemOptionParentIds}
        query={result}
        onUpdate={(ids) => onUpdate({ priorityItemOptionParentIds: ids })}
      />
      <ItemOptionFilter
        title={t("Statuses")}
        all={t("All statuses")}
        groups={getPriorityOrStatusOptions(templates, "statusTemplateProperty")}
        selectedIds={statusItemOptionParentIds}
        query={result}
        onUpdate={(ids) => onUpdate({ statusItemOptionParentIds: ids })}
      />
    </>
  );
};

interface ItemOptionFilterProps {
  readonly title: string;
  readonly all: string;
  /**
   * Keyed by the name that people see, which also serves as the id of the choice in the drawer.
   */
  readonly groups: OptionGroups;
  /**
   * Ids of item options as the filters keep them, not the names that the drawer works with.
   */
  readonly selectedIds: readonly string[];
  readonly query: Query<unknown>;
  readonly onUpdate: (ids: readonly string[]) => void;
}

/**
 * Translates between the two forms of a choice: ids from the filters become names for the chip,
 * and applied names become ids again. Ticking every one of several names makes the chip apply an
 * empty list, so nothing is filtered.
 */
const ItemOptionFilter = ({ title, all, groups, selectedIds, query, onUpdate }: ItemOptionFilterProps) => {
  // A chosen value still filters when no template has it any more, so the filter stays visible to take it back.
  if (groups.size === 0 && selectedIds.length === 0) return null;
  const options = [...groups.keys()].map((name) => ({ id: name, label: name }));
  // Names of the groups to which the chosen ids belong, in the form that the chip compares with
  // its options.
  const known = getSelectedGroups(groups, selectedIds);
  // Counts the ids of chosen values that no template has any more.
  const selected = known.length > 0 ? known : selectedIds;
  // For example "(2) Priorities".
  const getCount = (count: number) => `(${count}) ${title}`;
  // Without groups there are no names to show, so the label falls back to the count. With two
  // chosen ids left over from former templates, known is empty, selected holds the two ids and the
  // chip reads "(2) Priorities". The drawer then starts with neither of them, as the chip passes
  // on just those ids that match an item.
  return (
    <FilterChip
      title={title}
      label={
        groups.size === 0 ? getCount(selected.length) : getSelectionText(options, selected, { all, getCount })
      }
      options={options}
      selected={selected}
      query={query}
      onApply={(names) => onUpdate(getSelectedItemOptionIds(groups, names))}
    />
  );
};
