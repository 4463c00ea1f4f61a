import { graphql } from "react-relay";
import { EmptyState } from "../../../components";
import { MultiSelect } from "../../../components/MultiSelect/MultiSelect";
import { t } from "../../../core/translator";
import { QueryState, useLiveQuery } from "../../../graphql/client";
import type { AtPrintTimeInput, ChosenOption } from "../state/inputs";
import type { AtPrintMultiSelectQuery } from "./__generated__/AtPrintMultiSelectQuery.graphql";

const optionSetQuery = graphql`
  query AtPrintMultiSelectQuery($id: ID!, $mode: ModeInput) {
    labelOptionSet(id: $id, mode: $mode) {
      id
      isActive
      options {
        id
        name
        value
        isActive
      }
    }
  }
`;

interface Props {
  readonly inputData: AtPrintTimeInput;
  readonly value: readonly ChosenOption[];
  readonly setValue: (value: readonly ChosenOption[]) => void;
}

/**
 * Chooses several options for the label, such as allergens. They are printed in the order in which they were chosen.
 */
export const AtPrintMultiSelect = ({ inputData, value, setValue }: Props) => {
  const { optionListId = "", applyMax = false, maxSelections } = inputData.multiSelectConfig ?? {};
  const query = useLiveQuery<AtPrintMultiSelectQuery>(optionSetQuery, { id: optionListId });
  const optionSet = query.data?.labelOptionSet;
  const options = (optionSet?.isActive ? (optionSet.options ?? []) : []).filter(({ isActive }) => isActive);
  const isFull = applyMax && value.length >= Number(maxSelections);
  const change = (ids: readonly string[]) =>
    setValue(
      ids.flatMap((id) => {
        const option = options.find((offered) => offered.id === id);
        const text = option?.value ?? "";
        return option ? { id, value: text, name: option.name ?? text } : [];
      }),
    );
  return (
    <QueryState query={query} data={options} empty={<EmptyState header={t("No options available")} />}>
      {(offered) => (
        <MultiSelect
          data={offered}
          idExtractor={({ id }) => id}
          labelExtractor={({ name, value: text }) => name || text || ""}
          disabledExtractor={(option) => isFull && !value.some((chosen) => chosen.value === option.value)}
          maxNumberOfLines={1}
          selected={value.map(({ id }) => id)}
          onChange={change}
        />
      )}
    </QueryState>
  );
};
