/*
 * Groups the flagged items of a submitted list by flag and lets people tick off one group after
 * the other. The query result goes through itemFlagMapper into a map, and its values are drawn as
 * task groups. Which groups are ticked off is kept only in this component's state, so nothing of
 * it is saved. When none is left, or there were none, a closing message takes their place.
 */
import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { Button, EmptyState, Heading, type PopupProps, Text } from "../../../../components";
import { DialogBox } from "../../../../components/DialogBox";
import { type AppTheme, useDimensions, useDynamicStyleSheet } from "../../../../components/theme";
import { t } from "../../../../core/translator";
import { QueryState, useLiveQuery } from "../../../../graphql/client";
import { TaskGroup } from "../../../components/tasks/TaskGroup";
import type { FlaggedItemSummaryQuery } from "./__generated__/FlaggedItemSummaryQuery.graphql";
import { type FlagGroup, itemFlagMapper } from "./itemFlagMapper";

// The query spreads this with masking off, so the fields lie directly in its result and can be
// handed on as plain data, without useFragment at each level.
graphql`
  fragment FlaggedItemSummary_itemResult on ItemResult {
    id
    itemTemplate {
      id
      text
    }
    itemResultHasItemFlags {
      id
      itemFlag {
        id
        name
        symbol
      }
    }
  }
`;

// Asks for three levels of sub-lists, the deepest that occur in practice.
const summaryQuery = graphql`
  query FlaggedItemSummaryQuery($id: ID!) {
    listInstance(id: $id) {
      id
      listTemplate {
        id
        title
      }
      itemResults {
        ...FlaggedItemSummary_itemResult @relay(mask: false)
        subList {
          id
          listTemplate {
            id
            title
          }
          itemResults {
            ...FlaggedItemSummary_itemResult @relay(mask: false)
            subList {
              id
              listTemplate {
                id
                title
              }
              itemResults {
                ...FlaggedItemSummary_itemResult @relay(mask: false)
                subList {
                  id
                  listTemplate {
                    id
                    title
                  }
                  itemResults {
                    ...FlaggedItemSummary_itemResult @relay(mask: false)
                  }
                }
              }
            }
          }
        }
      }
    }
  }
`;

interface Props extends PopupProps {
  readonly listInstanceId: string;
}

/** Opens after a list is submitted and shows the items that its answers have flagged. */
export const FlaggedItemSummary = ({ listInstanceId, open, cancel }: Props) => {
  const { isMobile } = useDimensions();
  const styles = useDynamicStyleSheet(sheet);
  const query = useLiveQuery<FlaggedItemSummaryQuery>(summaryQuery, { id: listInstanceId });
  // Undefined until the query has data. The header stands outside QueryState and shows an empty
  // title in the meantime.
  const list = query.data?.listInstance;
  // The dialog's own closing and the "Done" button both call cancel. Nobody has to tick off the
  // groups first.
  return (
    <DialogBox open={open} close={cancel} size="full" accessibilityLabel={t("Flagged Item Summary")}>
      <View style={styles.header}>
        <Text variant={isMobile ? "subtitle1" : "h5"} style={styles.title}>
          {t("Flagged Item Summary")}
        </Text>
        <Heading variant={isMobile ? "h6" : "h4"} style={styles.title}>
          {list?.listTemplate?.title ?? ""}
        </Heading>
      </View>
      <ScrollView style={styles.fill} contentContainerStyle={styles.body}>
        <QueryState
          query={query}
          data={list}
          empty={<FlagGroups groups={[]} />}
          failed={t("The flagged items could not be read")}
        >
          {(submitted) => <FlagGroups groups={groupByFlag(submitted)} />}
        </QueryState>
        <Button type="green" size="large" aria-label={t("Continue Button")} onPress={cancel}>
          {t("Done")}
        </Button>
      </ScrollView>
    </DialogBox>
  );
};

/**
 * The mapper returns nothing that is used here: it fills the map it is given. A new map for each
 * call keeps groups of an earlier result out, and the order is that in which the flags were first
 * added.
 */
const groupByFlag = (list: Parameters<typeof itemFlagMapper>[0]): readonly FlagGroup[] => {
  const groups = new Map<string, FlagGroup>();
  itemFlagMapper(list, groups);
  return [...groups.values()];
};

/** A group whose items change gets another key, and has to be ticked off again. */
const keyOf = (group: FlagGroup): string => JSON.stringify(group);

const FlagGroups = ({ groups }: { readonly groups: readonly FlagGroup[] }) => {
  // Holds the keys of groups, not their positions, so a group keeps its state when others come or
  // go before it.
  const [collapsed, setCollapsed] = useState<ReadonlySet<string>>(new Set());
  // every() is true for an empty array, so a list without flags lands here too, and the header
  // tells the two cases apart. With two groups, ticking off one leaves both in the list below, and
  // the second tick brings this message.
  if (groups.every((group) => collapsed.has(keyOf(group))))
    return (
      <EmptyState
        icon="check-circle-outline"
        header={groups.length === 0 ? t("No items to review.") : t("All items reviewed.")}
        caption={t("Nice job! Tap the done button to return to lists.")}
      />
    );
  return groups.map((group) => (
    <TaskGroup
      key={keyOf(group)}
      title={group.name ?? ""}
      tag={group.symbol ?? ""}
      data={group.items}
      onClearPress={() => {}}
      onCollapse={() => setCollapsed((before) => new Set([...before, keyOf(group)]))}
    />
  ));
};

/**
 * The body takes the full width up to 512 and is centred beyond that, so lines stay readable on
 * tablets.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    header: { alignItems: "center", gap: 4, padding: 16, backgroundColor: colors.blue500 },
    title: { textAlign: "center", color: colors.white1 },
    fill: { flex: 1 },
    body: { width: "100%", maxWidth: 512, alignSelf: "center", gap: 16, padding: 16 },
  });
