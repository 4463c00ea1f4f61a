import { useCallback, useEffect, useEffectEvent, useMemo } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { graphql, useFragment } from "react-relay";
import { ErrorState } from "../../../components";
import { useDimensions } from "../../../components/theme";
import { useCurrent } from "../../../components/useCurrent";
import { t } from "../../../core/translator";
import { Base } from "../../../items/components/item/Base";
import { ReadOnlyBaseType } from "../../../items/components/item/ReadOnlyBaseType";
import type { ItemResultRecord } from "../../../items/components/records/itemResultRecord";
import { useListInstanceRecord } from "../../../items/components/records/listInstanceRecord";
import type { GoToListInstance } from "../../../items/navigation/openList";
import { useListMode } from "../../../items/navigation/useListMode";
import type { OnItemValueChange } from "../../../items/saving/types";
import { isManageMode, ListTypes } from "../../../listEngine/constants";
import { AppendedNotes } from "../../../logbook/notes/AppendedNotes";
import { AssignUserDropdown } from "../../components/AssignUserDropdown";
import { isPastDue } from "../../components/dueStatus";
import { GoneBanner } from "../../components/header/banners";
import type { ListDisplay_listInstance$key } from "./__generated__/ListDisplay_listInstance.graphql";
import type { ListDisplayContainer_listInstance$data } from "./__generated__/ListDisplayContainer_listInstance.graphql";
import { ListHeaderContainer } from "./header/ListHeaderContainer";
import { logMissingItems } from "./logMissingItems";
import { ListMetadata } from "./metadata/ListMetadata";
import { LogMetadataContainer } from "./metadata/LogMetadata";
import type { SubmitPlace } from "./submit/buttons";
import { SubmitButton } from "./submit/SubmitButton";
import { useSubmitList } from "./submit/useSubmitList";
import { useItemScroll } from "./useItemScroll";
import { useLeaveWhenExpired } from "./useLeaveWhenExpired";

const fragment = graphql`
  fragment ListDisplay_listInstance on ListInstance {
    id
    completionTimestamp
    deadlineTimestamp
    expireTimestamp
    sourceItemResult {
      id
      completionTimestamp
    }
    listTemplate {
      id
      listType
    }
    notes {
      ...AppendedNotes_note @relay(mask: false)
    }
    ...listInstanceRecord
    ...ListHeaderContainer_listInstance
    ...ListMetadata_listInstance
    ...LogMetadata_listInstance
    ...SubmitButton_listInstance
    ...useSubmitList_listInstance
  }
`;

/** Null for an item that could not be read. */
export type ListedItem = NonNullable<ListDisplayContainer_listInstance$data["itemResults"]>[number];
type Item = NonNullable<ListedItem>;

interface Props {
  readonly listInstance: ListDisplay_listInstance$key;
  readonly itemResults: readonly ListedItem[];
  /** The list can only be read. */
  readonly viewOnlyMode: boolean;
  /** The list was deleted while it was open. */
  readonly isGone: boolean;
  /** Hides submitted items while there is something left to do. */
  readonly isSweptToggleOn: boolean;
  readonly isSweptItemsCountHidden: boolean;
  /** The item at which the list opens. */
  readonly initialItemId?: string;
  readonly getItemResults: () => readonly ItemResultRecord[];
  readonly onItemValueChange: OnItemValueChange;
  readonly openNumberPad: (itemResultId: string, numberPadModalOpenedFromButton?: boolean) => void;
  readonly goToListInstance: GoToListInstance;
  readonly goToItemAudit?: (itemResultId: string) => void;
}

const PAST_DUE_INTERVAL = 1000;
/** How many rows the list lays out at first and with each further step, and how many screens of rows stay laid out. */
const FIRST_ROWS = 6;
const ROWS_OF_A_BATCH = 6;
const ROWS_ON_THE_WAY = 30;
const WINDOW = 11;

export const ListDisplay = ({
  listInstance: key,
  itemResults,
  viewOnlyMode,
  isGone,
  isSweptToggleOn,
  isSweptItemsCountHidden,
  initialItemId,
  getItemResults,
  onItemValueChange,
  openNumberPad,
  goToListInstance,
  goToItemAudit,
}: Props) => {
  const list = useFragment(fragment, key);
  const listInstance = useListInstanceRecord(list);
  useLeaveWhenExpired(list.expireTimestamp, viewOnlyMode);
  const pastDue = useCurrent(() => isPastDue(list), PAST_DUE_INTERVAL);

  const nullCount = itemResults.filter((item) => item == null).length;
  const reportMissing = useEffectEvent(() => {
    if (nullCount > 0) void logMissingItems(list, itemResults);
  });
  useEffect(() => reportMissing(), [list.id]);

  const hidesSwept = isSweptToggleOn && !viewOnlyMode;
  const items = useMemo(
    () => itemResults.filter((item) => item != null).filter(({ isSwept }) => !(hidesSwept && isSwept)),
    [itemResults, hidesSwept],
  );
  const scroll = useItemScroll(items, initialItemId);

  const submission = useSubmitList({ listInstance: list, getItemResults, goToListInstance });

  const renderItem = useCallback(
    ({ item, index }: { readonly item: Item; readonly index: number }) => {
      const type = item.itemTemplate?.type;
      if (type === undefined) return null;
      return type === "TEXT" || type === "SUBTITLE" ? (
        <ReadOnlyBaseType itemResult={item} isReadOnly={viewOnlyMode} />
      ) : (
        <Base
          itemResult={item}
          listInstance={listInstance}
          getItemResults={getItemResults}
          index={index}
          isReadOnly={viewOnlyMode}
          pastDue={pastDue}
          onItemValueChange={onItemValueChange}
          openNumberPad={openNumberPad}
          goToListInstance={goToListInstance}
          goToItemAudit={goToItemAudit}
        />
      );
    },
    [
      viewOnlyMode,
      listInstance,
      getItemResults,
      pastDue,
      onItemValueChange,
      openNumberPad,
      goToListInstance,
      goToItemAudit,
    ],
  );
  const renderSubmit = (place: SubmitPlace) =>
    viewOnlyMode ? undefined : (
      <SubmitButton
        listInstance={list}
        submission={submission}
        getItemResults={getItemResults}
        showItem={scroll.scrollToItem}
        place={place}
      />
    );
  return (
    <View style={styles.screen}>
      <ManageBand />
      <ListHeaderContainer
        listInstance={list}
        pastDue={pastDue}
        viewOnlyMode={viewOnlyMode || nullCount > 0}
        itemsCount={itemResults.length}
        sweptItemsCount={isSweptItemsCountHidden ? undefined : countSwept(itemResults)}
        submission={submission}
        goToListInstance={goToListInstance}
      />
      {isGone && <GoneBanner />}
      {nullCount > 0 ? (
        <ErrorState header={t("There was a problem fetching %{nullCount} items.", { nullCount })} />
      ) : (
        <>
          <FlatList
            ref={scroll.list}
            data={items}
            keyExtractor={({ id }) => id}
            renderItem={renderItem}
            ListHeaderComponent={
              <>
                {list.listTemplate?.listType === ListTypes.Log ? (
                  <LogMetadataContainer listInstance={list} />
                ) : (
                  <ListMetadata listInstance={list} getItemResults={getItemResults} />
                )}
                {Boolean(list.notes?.length) && (
                  <View style={styles.notes}>
                    <AppendedNotes notes={list.notes} />
                  </View>
                )}
              </>
            }
            ListFooterComponent={renderSubmit("end")}
            ListFooterComponentStyle={styles.end}
            contentContainerStyle={styles.rows}
            onScrollToIndexFailed={scroll.onScrollToIndexFailed}
            initialNumToRender={scroll.firstRows ?? FIRST_ROWS}
            maxToRenderPerBatch={scroll.isOnTheWay ? ROWS_ON_THE_WAY : ROWS_OF_A_BATCH}
            windowSize={WINDOW}
            keyboardShouldPersistTaps="handled"
            automaticallyAdjustKeyboardInsets
          />
          {renderSubmit("below")}
        </>
      )}
    </View>
  );
};

const countSwept = (itemResults: readonly ListedItem[]): number =>
  itemResults.filter((item) => item?.isSwept && item.isDisplayed !== false).length;

/** Phones only: elsewhere the column of lists, which has this choice, stands beside the open one. */
const ManageBand = () => {
  const { isMobile } = useDimensions();
  const isManaged = isManageMode({ mode: useListMode() });
  return isMobile && isManaged && <AssignUserDropdown />;
};

const styles = StyleSheet.create({
  screen: { flex: 1 },
  notes: { paddingHorizontal: 16, paddingVertical: 8 },
  rows: { flexGrow: 1 },
  // Keeps the submit button at the bottom of the screen below a short list.
  end: { marginTop: "auto" },
});
