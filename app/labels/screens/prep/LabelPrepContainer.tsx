/*
 * Shows the prep lists in a drawer and the chosen one beside it, or in its place on a phone. The
 * live query supplies the lists, and the selected id alone decides what the frame shows. Choosing
 * a row sets that id; the frame's back button and, on a phone, the system's Back clear it. The
 * content is keyed by the id, so an open key pad or other local state never passes from one list
 * to another.
 */
import { useEffect, useState } from "react";
import { FlatList, StyleSheet } from "react-native";
import { graphql } from "relay-runtime";
import {
  type AppTheme,
  EmptyState,
  FOCUS_RING_INSIDE,
  Text,
  Touchable,
  useDimensions,
  useDynamicStyleSheet,
} from "../../../components";
import { SideDrawerFrame } from "../../../components/SideDrawerFrame";
import { compareNaturally } from "../../../core/text/naturalOrder";
import { t } from "../../../core/translator";
import { QueryState, useLatestAnswer, useLiveQuery } from "../../../graphql/client";
import { onCloseRequest } from "../../../platform/closeRequest";
import type { LabelPrepContainer_Query } from "./__generated__/LabelPrepContainer_Query.graphql";
import { LabelPrepContent } from "./LabelPrepContent";

/**
 * Asks for formulas only by id, as the drawer needs just their number; the content loads the
 * products itself.
 */
const prepListsQuery = graphql`
  query LabelPrepContainer_Query($mode: ModeInput!) {
    prepLists(mode: $mode) {
      id
      name
      salesRevenue
      formulas {
        id
      }
    }
  }
`;

/** What each station has to prepare, with the labels for it. */
const LabelPrepContainer = () => {
  // Holds the id and not the list, so that the content follows live changes such as newly entered
  // sales.
  const [selectedId, setSelectedId] = useState<string | null>(null);
  const query = useLiveQuery<LabelPrepContainer_Query>(prepListsQuery, {});
  // Missing names become empty strings so that they can be compared. Lower case and natural order
  // put "list 2" before "List 10", where plain text order would do the reverse.
  const prepLists = useLatestAnswer(query)
    ?.prepLists?.map((prepList) => ({ ...prepList, name: prepList.name ?? "" }))
    .toSorted((one, other) => compareNaturally(one.name.toLowerCase(), other.name.toLowerCase()));
  // Undefined also when the chosen list has gone from the answer; the frame then returns to the
  // drawer.
  const selected = prepLists?.find(({ id }) => id === selectedId);
  // On a phone the chosen list hides the others. It has no path of its own, so the system's Back has to be caught.
  const hidesLists = useDimensions().isMobile && selected !== undefined;
  // Depends on the boolean alone, so updates of the list don't register the handler anew. What
  // `onCloseRequest` returns serves as the cleanup, so Back is caught only while a list hides the
  // others.
  useEffect(() => (hidesLists ? onCloseRequest(() => setSelectedId(null)) : undefined), [hidesLists]);
  return (
    <QueryState
      query={query}
      data={prepLists}
      empty={
        <EmptyState
          header={t("Not available")}
          caption={t("Contact your Kevra Admin to set up the Label Prep feature.")}
        />
      }
    >
      {(shown) => (
        <SideDrawerFrame
          drawer={
            <FlatList
              data={shown}
              extraData={selectedId}
              keyExtractor={({ id }) => id}
              renderItem={({ item: { id, name, formulas } }) => (
                <LabelPrepDrawerItem
                  name={name}
                  count={formulas?.length ?? 0}
                  isSelected={id === selectedId}
                  onPress={() => setSelectedId(id)}
                />
              )}
            />
          }
          content={
            selected ? (
              <LabelPrepContent key={selected.id} prepList={selected} />
            ) : (
              <EmptyState header={t("Get started, select a list.")} />
            )
          }
          responsiveState={selected ? "SHOW_CONTENT" : "SHOW_DRAWER"}
          backButtonConfig={{ text: selected?.name ?? t("Label Prep"), onPress: () => setSelectedId(null) }}
        />
      )}
    </QueryState>
  );
};

interface DrawerItemProps {
  readonly name: string;
  readonly count: number;
  readonly isSelected: boolean;
  readonly onPress: () => void;
}

/**
 * One row of the drawer. `aria-current` is left off entirely when the row isn't selected, and the
 * grey background says the same to the eye.
 */
const LabelPrepDrawerItem = ({ name, count, isSelected, onPress }: DrawerItemProps) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <Touchable
      aria-current={isSelected || undefined}
      onPress={onPress}
      style={[styles.row, isSelected && styles.selected]}
    >
      <Text variant="subtitle1">{name}</Text>
      <Text variant="body2" style={styles.count}>
        {t("{{count}} Items", { count })}
      </Text>
    </Touchable>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: {
      minHeight: 64,
      justifyContent: "center",
      paddingHorizontal: 16,
      paddingVertical: 8,
      borderBottomWidth: StyleSheet.hairlineWidth,
      borderBottomColor: colors.divider,
      ...FOCUS_RING_INSIDE,
    },
    selected: { backgroundColor: colors.gray200 },
    count: { color: colors.textMuted },
  });

export default LabelPrepContainer;
