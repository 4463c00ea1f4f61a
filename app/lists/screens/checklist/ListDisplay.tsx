import { useCallback, useEffect, useMemo, useRef } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { graphql, useFragment, useRelayEnvironment } from "react-relay";
import { ErrorState } from "../../../components";
import { logLists } from "../../../core/logging";
import { t } from "../../../core/translator";
import { Base } from "../../components/item/Base";
import { readItemResults } from "../../components/item/itemResultRecord";
import { useListInstanceRecord } from "../../components/item/listInstanceRecord";
import { ReadOnlyBaseType } from "../../components/item/ReadOnlyBaseType";
import { useNumberPad } from "../../components/numberPad";
import { useItemValueChange } from "../../saving/useItemValueChange";
import { restoreAnswers } from "../../saving/unsavedAnswers";
import { useHistory } from "../../../shell/router";
import { closeList, openList } from "../../routes";
import { selectIsSweptToggleOn } from "../../state";
import type {
  ListDisplay_listInstance$data,
  ListDisplay_listInstance$key,
} from "./__generated__/ListDisplay_listInstance.graphql";
import { ListHeader } from "./ListHeader";
import { SubmitBar } from "./SubmitBar";

const fragment = graphql`
  fragment ListDisplay_listInstance on ListInstance {
    id
    completionTimestamp
    itemResults {
      id
      isSwept
      itemTemplate {
        type
      }
      ...itemResultRecord
    }
    ...listInstanceRecord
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

export const ListDisplay = ({ listInstance: key, isOnServer }: Props) => {
  const list = useFragment(fragment, key);
  const listInstance = useListInstanceRecord(list);
  const history = useHistory();
  const goToListInstance = useCallback(
    (id?: string) => (id === undefined ? closeList(history) : openList(history, id)),
    [history],
  );
  const onItemValueChange = useItemValueChange({ listInstanceId: list.id, goToListInstance });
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
  const environment = useRelayEnvironment();
  const latest = useRef(items);
  useEffect(() => {
    latest.current = items;
  });
  const getItemResults = useCallback(() => readItemResults(environment, latest.current), [environment]);
  const openNumberPad = useNumberPad({ listInstanceId: list.id, getItemResults, goToListInstance });
  const renderItem = useCallback(
    ({ item, index }: { readonly item: Item; readonly index: number }) => {
      const type = item.itemTemplate?.type;
      if (type === undefined) return null;
      return type === "TEXT" || type === "SUBTITLE" ? (
        <ReadOnlyBaseType itemResult={item} isReadOnly={isReadOnly} />
      ) : (
        <Base
          itemResult={item}
          listInstance={listInstance}
          getItemResults={getItemResults}
          index={index}
          isReadOnly={isReadOnly}
          pastDue={false}
          onItemValueChange={onItemValueChange}
          openNumberPad={openNumberPad}
          goToListInstance={goToListInstance}
        />
      );
    },
    [isReadOnly, listInstance, getItemResults, onItemValueChange, openNumberPad, goToListInstance],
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
