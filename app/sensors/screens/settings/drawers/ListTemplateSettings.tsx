/*
 * Loads the list templates and offers them as options in CheckboxSettings, with a search field in
 * the header. The search narrows what is shown, while the ticks live in CheckboxSettings and so
 * outlast a change of the search. On saving, the ticked ids are turned back into the loaded
 * records.
 */
import { useState } from "react";
import { graphql } from "react-relay";
import { Drawer } from "../../../../components/Drawer";
import type { PopupProps } from "../../../../components/portal/host";
import { useDimensions } from "../../../../components/theme";
import { findByWords } from "../../../../core/text/search";
import { t } from "../../../../core/translator";
import { QueryState, useQuery } from "../../../../graphql/client";
import { getLayout } from "../layout";
import { getListTemplateOptions } from "../options/records";
import type { Rule } from "../rules/rules";
import type { ListTemplateSettings_online_Query as ListsQuery } from "./__generated__/ListTemplateSettings_online_Query.graphql";
import { CheckboxSettings } from "./CheckboxSettings";

interface Props extends PopupProps {
  readonly selected: readonly string[];
  /**
   * Gets records and not ids, in the order of the query and not of ticking: with a, b and c loaded
   * and c then a ticked, it gets a and c.
   */
  readonly onSave: (lists: NonNullable<Rule["listTemplates"]>) => void;
}

/** Chooses the lists that people have to do after an alert. */
export const ListTemplateSettings = ({ selected, onSave, ...popup }: Props) => {
  const isSmallLayout = getLayout(useDimensions()) === "small";
  // Held here because both the header and the filter for the sections need it.
  const [search, setSearch] = useState("");
  const query = useQuery<ListsQuery>(
    graphql`
      query ListTemplateSettings_online_Query($mode: ModeInput!) {
        listTemplates(mode: $mode) {
          id
          isActive
          title
        }
      }
    `,
    {},
  );
  const lists = query.data?.listTemplates;
  // The full set decides whether the query state is shown, not the set after the search. A search
  // without hits therefore leaves the Save button in place.
  const options = getListTemplateOptions(lists);
  return (
    <CheckboxSettings
      {...popup}
      accessibilityLabel={t("Corrective Actions")}
      header={
        <Drawer.Header
          onClose={popup.requestClose}
          closeIcon={isSmallLayout ? "arrow-left" : "close"}
          searchable
          openSearchInitially
          disableSearchAutoFocus
          searchValue={search}
          onSearchChange={setSearch}
        />
      }
      pending={
        options.length === 0 && (
          <QueryState query={query} data={options} empty={t("There are no lists yet.")} />
        )
      }
      sections={[{ data: findByWords(options, ({ label }) => label, search) }]}
      selected={selected}
      onSave={(chosen) => onSave((lists ?? []).filter(({ id }) => chosen.includes(id)))}
    />
  );
};
