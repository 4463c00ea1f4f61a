import { useCallback, useEffect, useMemo } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { graphql, useFragment } from "react-relay";
import { ErrorState } from "../../../components";
import { logLists } from "../../../core/logging";
import { t } from "../../../core/translator";
import { ItemRow } from "../../components/ItemRow";
import { ReadOnlyRow } from "../../components/ReadOnlyRow";
import { restoreAnswers } from "../../components/unsavedAnswers";
import { selectIsSweptToggleOn } from "../../state";
import type {
  ListDisplay_listInstance$data,
  ListDisplay_listInstance$key,
} from "./__generated__/ListDisplay_listInstance.graphql";
import { ListHeader } from "./ListHeader";
import { SubmitBar } from "./SubmitBar";
import { useItemValueChange } from "./useItemValueChange";

const fragment = graphql`
  fragment ListDisplay_listInstance on ListInstance {
    completionTimestamp
    itemResults {
      id
      isSwept
      itemTemplate {
        type
      }
      ...ItemRow_itemResult
      ...ReadOnlyRow_itemResult
    }
    ...ListHeader_listInstance
    ...SubmitBar_listInstance
  }
`;

type Item = NonNullable<NonNullable<ListDisplay_listInstance$data["itemResults"]>[number]>;

interface Props {
  readonly listInstance: ListDisplay_listInstance$key;
  /** Not on this device, so that nothing can be written. */
  readonly isOnServer: boolean;
}

export const ListDisplay = ({ listInstance, isOnServer }: Props) => {
  const list = useFragment(fragment, listInstance);
  const onItemValueChange = useItemValueChange();
  const isReadOnly = isOnServer || Boolean(list.completionTimestamp);
  useEffect(() => {
    restoreAnswers().catch((error: unknown) => logLists.error("UNSAVED_ANSWERS_NOT_READ", error));
  }, []);

  const results = list.itemResults;
  const missing = (results ?? []).filter((item) => item == null).length;
  const hidesSwept = useSelector(selectIsSweptToggleOn) && !isReadOnly;
  const items = useMemo(
    () => (results ?? []).filter((item) => item != null).filter(({ isSwept }) => !(hidesSwept && isSwept)),
    [results, hidesSwept],
  );
  const renderItem = useCallback(
    ({ item }: { readonly item: Item }) => {
      const type = item.itemTemplate?.type;
      if (type === undefined) return null;
      return type === "TEXT" || type === "SUBTITLE" ? (
        <ReadOnlyRow itemResult={item} />
      ) : (
        <ItemRow itemResult={item} isReadOnly={isReadOnly} onItemValueChange={onItemValueChange} />
      );
    },
    [isReadOnly, onItemValueChange],
  );
  return (
    <View style={styles.screen}>
      <ListHeader listInstance={list} />
      {missing > 0 ? (
        <ErrorState header={t("There was a problem fetching %{nullCount} items.", { nullCount: missing })} />
      ) : (
        <FlatList
          data={items}
          keyExtractor={({ id }) => id}
          renderItem={renderItem}
          initialNumToRender={12}
          maxToRenderPerBatch={12}
          windowSize={7}
          keyboardShouldPersistTaps="handled"
        />
      )}
      {!isReadOnly && missing === 0 && <SubmitBar listInstance={list} />}
    </View>
  );
};

const styles = StyleSheet.create({ screen: { flex: 1 } });
