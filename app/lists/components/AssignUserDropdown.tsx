/*
 * Shows at the top of the lists who they are done for. If the open list already has an assigned
 * person, that name is shown as plain text; otherwise a person can be chosen, cleared, and kept
 * permanently or temporarily. The choice and its lock live in the Redux store, while the people
 * come from a live query, so an effect drops a chosen person who is no longer among them.
 */
import { useEffect } from "react";
import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { graphql } from "react-relay";
import { Icon, IconButton, Text, Touchable, usePromisePortal } from "../../components";
import { SingleSelectDrawer } from "../../components/SelectDrawer";
import { type AppTheme, layoutMetrics, useAppTheme, useDynamicStyleSheet } from "../../components/theme";
import { getFullNameReversed } from "../../core/text/names";
import { t } from "../../core/translator";
import { QueryState, useLiveQuery } from "../../graphql/client";
import { getAllowedEmployeesToAssign } from "../../items/components/itemMenu/useAssignment";
import { useOpenListId } from "../../items/navigation/openList";
import {
  type AssignablePerson,
  selectIsAssignmentLocked,
  selectPersonToAssign,
  toggleLockedAssignment,
  updateSelectedPersonToAssignTo,
} from "../../items/state/lists";
import type {
  AssignUserDropdownQuery,
  AssignUserDropdownQuery$data,
} from "./__generated__/AssignUserDropdownQuery.graphql";
import { confirmAssignmentMode } from "./confirmations";

/**
 * Without an open list `listInstance` is empty, and only `people` counts.
 */
const peopleQuery = graphql`
  query AssignUserDropdownQuery($instanceId: ID, $mode: ModeInput!) {
    listInstance(id: $instanceId) {
      id
      listTemplate {
        id
        canShareAll
        rolesAssigned {
          id
        }
      }
      assignedPerson {
        id
        firstName
        lastName
      }
    }
    people(mode: $mode) {
      id
      firstName
      lastName
      roles {
        id
        name
      }
    }
  }
`;

/** The people who may do the open list, or everybody when none is open. */
const getPeople = ({ listInstance, people }: AssignUserDropdownQuery$data): readonly AssignablePerson[] => {
  // The roles and the template's sharing setting are used only when a list is open, to narrow down
  // who is offered.
  const everybody = people ?? [];
  const offered = listInstance
    ? getAllowedEmployeesToAssign(everybody, listInstance.listTemplate)
    : everybody;
  // Sorted by last name, and by first name where the last names are equal: `localeCompare` gives 0
  // then, and `||` goes on to the second comparison. A missing name counts as empty and comes
  // first. `toSorted` makes a copy, because the query's data belongs to Relay and must not be
  // reordered in place.
  return offered.toSorted(
    (a, b) =>
      (a.lastName ?? "").localeCompare(b.lastName ?? "") ||
      (a.firstName ?? "").localeCompare(b.firstName ?? ""),
  );
};

/** For managers of lists: to whom the next lists are assigned, and for how long that choice holds. */
export const AssignUserDropdown = () => {
  const styles = useDynamicStyleSheet(sheet);
  const query = useLiveQuery<AssignUserDropdownQuery>(peopleQuery, { instanceId: useOpenListId() });
  const assigned = query.data?.listInstance?.assignedPerson;
  const dispatch = useDispatch();
  const chosen = useSelector(selectPersonToAssign);
  const people = query.data?.people;
  // Stays falsy while the people are not loaded, so a choice isn't lost during loading. It looks
  // through all people, not just those allowed for the open list, so opening a list for other
  // roles doesn't clear the choice.
  const hasLeft = people && chosen && !people.some(({ id }) => id === chosen.id);
  useEffect(() => {
    // The empty string stands for nobody. Dispatching in an effect keeps the store from changing
    // during a render.
    if (hasLeft) dispatch(updateSelectedPersonToAssignTo(""));
  }, [hasLeft, dispatch]);
  return (
    <View style={styles.band}>
      <QueryState
        query={query}
        data={query.data?.people && query.data}
        failed={t("The people could not be read")}
        inline
      >
        {(answer) =>
          assigned ? (
            <>
              <Text variant="subtitle2">{`${t("Complete For")}: `}</Text>
              <Text numberOfLines={1} style={styles.name}>
                {`${assigned.firstName ?? ""}, ${assigned.lastName ?? ""}`}
              </Text>
            </>
          ) : (
            <PersonChoice people={getPeople(answer)} />
          )
        }
      </QueryState>
    </View>
  );
};

/**
 * Offers the people in the order it gets them. It reads the choice from the store itself, so the
 * drawer, the clear button and the effect above all show up here without callbacks.
 */
const PersonChoice = ({ people }: { readonly people: readonly AssignablePerson[] }) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  const dispatch = useDispatch();
  const { showPortalAsync } = usePromisePortal();
  const selected = useSelector(selectPersonToAssign);
  const isLocked = useSelector(selectIsAssignmentLocked);

  const choose = async () => {
    // The drawer returns just an id, so the person is looked up again. If it is closed without a
    // choice, nothing matches and the earlier choice stays.
    const { data: choice } = await showPortalAsync(SingleSelectDrawer<string>, {
      title: t("Assign To"),
      options: people.map((person) => ({ value: person.id, label: getFullNameReversed(person) })),
      selected: selected?.id,
      searchable: true,
    });
    const person = people.find(({ id }) => id === choice?.value);
    if (person) dispatch(updateSelectedPersonToAssignTo(person));
  };
  const switchMode = async () => {
    // The question is about the mode to be switched to, hence the negation. The lock changes only
    // after a yes.
    if (await confirmAssignmentMode(!isLocked)) dispatch(toggleLockedAssignment());
  };
  // Used for both the visible text and the label for screen readers, so the two can't drift apart.
  const name = selected ? getFullNameReversed(selected) : t("Select a person");
  return (
    <>
      <Touchable
        aria-label={`${t("Assign To")}: ${name}`}
        aria-haspopup="dialog"
        onPress={() => void choose()}
        style={styles.face}
      >
        <Text variant="subtitle2">{`${t("Assign To")}: `}</Text>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        <Icon name="chevron-down" size={layoutMetrics.icon.sm} />
      </Touchable>
      {selected && (
        <IconButton
          iconName="close-circle-outline"
          size={layoutMetrics.icon.sm}
          accessibilityLabel={t("Clear")}
          onPress={() => dispatch(updateSelectedPersonToAssignTo(""))}
        />
      )}
      <IconButton
        iconName={isLocked ? "lock" : "lock-open-outline"}
        size={layoutMetrics.icon.sm}
        color={isLocked ? colors.primary : colors.textMuted}
        accessibilityLabel={isLocked ? t("Permanent assignments") : t("Temporary assignments")}
        onPress={() => void switchMode()}
      />
    </>
  );
};

/**
 * `minWidth: 0` lets the face and the name become narrower than their text, so a long name is cut
 * to its one line and leaves room for the buttons beside it.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    band: {
      minHeight: layoutMetrics.mainTarget,
      flexDirection: "row",
      alignItems: "center",
      paddingHorizontal: 16,
      borderBottomWidth: 1,
      borderBottomColor: colors.divider,
      backgroundColor: colors.surface,
    },
    face: {
      flex: 1,
      minWidth: 0,
      minHeight: layoutMetrics.touchTarget,
      flexDirection: "row",
      alignItems: "center",
    },
    name: { flexShrink: 1, flexGrow: 1, minWidth: 0 },
  });
