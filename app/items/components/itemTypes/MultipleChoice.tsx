/*
 * Turns the single or multiple answer of an item into one list of option ids, and works with that
 * list whichever way the options are shown. Templates with `displayOptionsInline` hand everything
 * to `InlineSelection`. Otherwise a button names the chosen options and opens the drawer that fits
 * the kind of answer, whose result is committed as `resultIds` or `resultId`.
 */
import { graphql } from "react-relay";
import { usePromisePortal } from "../../../components";
import { MultiSelectDrawer, SingleSelectDrawer } from "../../../components/SelectDrawer";
import { t } from "../../../core/translator";
import { ItemTypeButton } from "../itemParts/ItemTypeButton";
import { InlineSelection } from "./InlineSelection";
import { getOptionIcon, getOptionText, getSingleSelectOptions, type ItemOption } from "./itemOptions";
import type { ItemControlProps } from "./types";

graphql`
  fragment MultipleChoice_itemResult on ItemResult {
    id
    person {
      id
    }
    resultItemOption {
      id
    }
    resultItemOptions {
      id
    }
    itemTemplate {
      isMultiResult
      displayOptionsInline
      itemOptionSet {
        id
        itemOptions {
          id
          value
          localizedValues(languageCodes: $languageCodes) {
            languageCode
            localizedText
          }
          icon
          color
          isActive
        }
      }
    }
  }
`;

/** Answers with one or several options, chosen in the row itself or in a drawer. */
export const MultipleChoice = ({
  itemResult,
  itemTemplate,
  promptText,
  isReadOnly,
  isSaving,
  commit,
}: ItemControlProps) => {
  const { showPortalAsync } = usePromisePortal();
  const isMultiResult = Boolean(itemTemplate.isMultiResult);
  // A single saved option becomes a list of one, and null becomes an empty list by way of `flat`.
  const chosen = isMultiResult
    ? (itemResult.resultItemOptions ?? [])
    : [itemResult.resultItemOption ?? []].flat();
  const selected = chosen.map(({ id }) => id);
  const allOptions = itemTemplate.itemOptionSet?.itemOptions ?? [];
  // Deleted options are shown only where the answer has them. Once the question has a newer version, all of this one are
  // deleted, and still the choices of the lists that have begun.
  const isReplaced = allOptions.every(({ isActive }) => isActive === false);
  // With A active, B and C deleted and B in the answer, A and B remain. Once A is deleted too,
  // `isReplaced` lets all three through.
  const itemOptions = allOptions.filter(
    ({ id, isActive }) => isReplaced || isActive !== false || selected.includes(id),
  );

  // The portal hook has to stay above this return, so that hooks run in the same order in both
  // layouts.
  if (itemTemplate.displayOptionsInline)
    return (
      <InlineSelection
        itemResult={itemResult}
        itemOptions={itemOptions}
        isMultiResult={isMultiResult}
        selected={selected}
        accessibilityLabel={promptText}
        aria-busy={isSaving}
        isReadOnly={isReadOnly}
        commit={commit}
      />
    );

  const choose = async () => {
    if (isMultiResult) {
      const { data: resultIds } = await showPortalAsync(MultiSelectDrawer<ItemOption>, {
        title: promptText,
        items: itemOptions,
        selected,
        idExtractor: ({ id }) => id,
        labelExtractor: getOptionText,
        iconExtractor: (option) => {
          const name = getOptionIcon(option);
          return name && { name };
        },
        buttonText: t("Done"),
      });
      // An empty array counts as a result, so clearing all choices is saved, while a drawer that
      // returns no data leaves the answer alone.
      if (resultIds) commit({ resultIds });
      return;
    }
    const { data } = await showPortalAsync(SingleSelectDrawer<string>, {
      title: promptText,
      options: getSingleSelectOptions(itemOptions),
      selected: selected[0],
    });
    if (data) commit({ resultId: data.value });
  };
  // The names follow the order of the options, not the order in which they were chosen. A deleted
  // option in the answer is still named, since the filter above kept it.
  const label = itemOptions
    .filter(({ id }) => selected.includes(id))
    .map(getOptionText)
    .join(", ");
  return (
    <ItemTypeButton
      label={label || t("Select")}
      accessibilityLabel={`${promptText} ${label || t("Select")}`}
      aria-busy={isSaving}
      outlined={label === ""}
      disabled={isReadOnly}
      onPress={() => void choose()}
    />
  );
};
