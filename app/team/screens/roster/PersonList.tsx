/*
 * Loads the people of the location and shows them in a list that can be searched and filtered,
 * with the record of the chosen person as a nested route. The live answer is narrowed first by
 * role and then by the search text, and the result goes to `PersonRoster` together with the sort
 * settings. The URL alone tells which person is open. The filter drawer and the form for a new
 * person open in portals, so they leave the route unchanged.
 */
import { useContext, useMemo, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { IconButton, useDimensions, usePromisePortal } from "../../../components";
import { FAB } from "../../../components/FAB";
import { openOrTell } from "../../../components/openOrTell";
import { Page } from "../../../components/Page";
import { useSingleTap } from "../../../components/useSingleTap";
import { t } from "../../../core/translator";
import { QueryState, useLatestAnswer, useLiveQuery } from "../../../graphql/client";
import { filterPeopleByFullNameAndPhoneNumber } from "../../../people/search";
import { lazyScreen, type RouteEntry, Routes, UnsavedContext, useHistory, useMatch } from "../../../router";
import { selectIsDeviceAdmin } from "../../../state/auth/personAuth";
import { getPersonPath, PERSON_DETAIL } from "../../paths";
import type { PersonListQuery } from "./__generated__/PersonListQuery.graphql";
import { PeopleFilterDrawer, type PeopleFilters } from "./PeopleFilterDrawer";
import { PersonRoster } from "./PersonRoster";

/**
 * `$mode` is required but isn't among `VARIABLES`, so `useLiveQuery` has to supply it.
 */
const personListQuery = graphql`
  query PersonListQuery($mode: ModeInput!, $filter: PeopleFilter!) {
    people(mode: $mode, filter: $filter) {
      id
      firstName
      lastName
      phoneNumbers {
        id
        number
        typedNumber
      }
      profilePic {
        id
        fileURI
        thumbnail {
          id
          fileURI
        }
      }
      roles {
        id
        name
      }
    }
    roles(mode: $mode) {
      id
      name
    }
  }
`;

/** Includes people without a role: if they were not listed, nobody could give them a new one. */
const VARIABLES = { filter: { includePersonsWithNoRole: true } };

/**
 * Kept outside the component so that the lazy screen is created once. A new one at each render
 * would be another component type to React, which would mount the record again and lose what was
 * typed.
 */
const ROUTES: readonly RouteEntry[] = [
  {
    path: PERSON_DETAIL,
    component: lazyScreen(async () => ({
      default: (await import("../detail/PersonDetailContainer")).PersonDetailContainer,
    })),
  },
];

/** Lists everybody at the location. A person's record opens beside the list, or in place of it on phones. */
export const PersonList = () => {
  const { isMobile } = useDimensions();
  const history = useHistory();
  const unsaved = useContext(UnsavedContext);
  const { showPortal, showPortalAsync } = usePromisePortal();
  const mayAdd = useSelector(selectIsDeviceAdmin);
  // Undefined while no record is open. On phones this value decides whether the list is hidden.
  const openId = useMatch({ path: PERSON_DETAIL })?.params.id;
  const query = useLiveQuery<PersonListQuery>(personListQuery, VARIABLES);
  const [searchString, setSearchString] = useState("");
  const [filters, setFilters] = useState<PeopleFilters>({
    sortDirection: "asc",
    sortBy: "firstName",
    roleIds: [],
  });

  const people = useLatestAnswer(query)?.people;
  const { roleIds } = filters;
  // Sorting isn't done here, so a new sort order alone doesn't filter the people again.
  const found = useMemo(() => {
    // One shared role is enough: with `roleIds` `["a"]`, somebody with the roles "a" and "b" stays
    // and somebody with only "c" goes. Missing roles count as no match, so people without a role
    // appear only while no role is chosen.
    const ofRoles =
      roleIds.length === 0
        ? people
        : people?.filter(({ roles }) => roles?.some(({ id }) => roleIds.includes(id)));
    // Before the first answer this stays undefined, and `QueryState` gets no data. An empty array
    // is truthy and goes on as an empty list.
    return ofRoles && filterPeopleByFullNameAndPhoneNumber(ofRoles, searchString);
  }, [people, roleIds, searchString]);

  const chooseFilters = async () => {
    // The drawer can open before the roles have arrived, and then gets an empty list. `data` is
    // tested because closing without "Apply" brings no filters, and the present ones must stay.
    const { data } = await showPortalAsync(PeopleFilterDrawer, { roles: query.data?.roles ?? [], filters });
    if (data) setFilters(data);
  };
  // The form's code is imported on demand. If the import fails, the promise rejects before
  // `showPortal`, and `openOrTell` is given the function to deal with that.
  const showNewPerson = async () => {
    const { CreateNewPerson } = await import("../creation/CreateNewPerson");
    showPortal(CreateNewPerson);
  };
  // A second tap would open a second form above the first.
  const addPerson = useSingleTap(() => void openOrTell(showNewPerson));
  return (
    <View style={styles.columns}>
      {/* Hidden, not removed, so that the list keeps its scroll position. */}
      <View style={isMobile && openId ? styles.hidden : styles.fill}>
        <Page
          title={t("People")}
          scrolls={false}
          onSearch={setSearchString}
          actions={
            <IconButton
              iconName="filter-variant"
              accessibilityLabel={t("Filter")}
              activated={roleIds.length > 0}
              onPress={() => void chooseFilters()}
            />
          }
        >
          <QueryState query={query} data={found} empty={<PersonRoster people={[]} filters={filters} />}>
            {(shown) => (
              <PersonRoster
                people={shown}
                filters={filters}
                openId={openId}
                onRowClick={({ id }) => {
                  // A tap on the row of the open person does nothing. For anybody else the
                  // navigation is passed to `unsaved.leave` as a callback and not run directly,
                  // because the record gets a new form for each id and typed text would be lost.
                  if (id !== openId) unsaved.leave(() => history.push(getPersonPath(id)));
                }}
              />
            )}
          </QueryState>
          {mayAdd && (
            <FAB
              type="primary"
              icon="plus"
              position="bottom-right"
              accessibilityLabel={t("New Person")}
              onPress={() => addPerson()}
            />
          )}
        </Page>
      </View>
      <Routes routes={ROUTES} />
    </View>
  );
};

/**
 * `minWidth: 0` lets the list become narrower than its content on the web, where a flex item
 * otherwise refuses to. It needs this beside the record, which takes half of the width.
 */
const styles = StyleSheet.create({
  columns: { flex: 1, flexDirection: "row" },
  fill: { flex: 1, minWidth: 0 },
  hidden: { display: "none" },
});
