/*
 * Loads the option list named by the input's configuration and shows it as a multiple choice. The
 * parent holds the chosen options as whole objects, while `MultiSelect` works with ids, so ids are
 * turned back into options on each change.
 */
import { EmptyState } from "../../../components";
import { MultiSelect } from "../../../components/MultiSelect/MultiSelect";
import { t } from "../../../core/translator";
import { QueryState, useLiveQuery } from "../../../graphql/client";
import type { AtPrintTimeInput, ChosenOption } from "../state/inputs";
import type { optionSetQuery as Operation } from "./__generated__/optionSetQuery.graphql";
import { getOffered, optionSetQuery } from "./optionSet";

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
  const query = useLiveQuery<Operation>(optionSetQuery, { id: optionListId });
  const options = query.data ? getOffered(query.data) : [];
  // Without a maximum, `Number(undefined)` is NaN and the comparison is false, so nothing is
  // limited. With a maximum of 3 and three chosen, the other options are disabled, but the chosen
  // ones stay enabled so that one can be taken back.
  const isFull = applyMax && value.length >= Number(maxSelections);
  // Keeps the order of the ids. An id that is no longer offered is dropped.
  const change = (ids: readonly string[]) =>
    setValue(ids.flatMap((id) => options.find((offered) => offered.id === id) ?? []));
  return (
    <QueryState query={query} data={options} empty={<EmptyState header={t("No options available")} />}>
      {(offered) => (
        <MultiSelect
          data={offered}
          idExtractor={({ id }) => id}
          labelExtractor={({ name, value: text }) => name || text}
          disabledExtractor={(option) => isFull && !value.some((chosen) => chosen.value === option.value)}
          maxNumberOfLines={1}
          selected={value.map(({ id }) => id)}
          onChange={change}
        />
      )}
    </QueryState>
  );
};
