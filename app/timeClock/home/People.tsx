/*
 * Draws the home page: a searchable list of people with the pop-ups above it. usePeople gives the
 * list and the settings, while usePopups holds the sequence that a tap starts. HomePopups receives
 * the same list as the table, so a change to a person reaches both.
 */
import { Suspense, useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { useAuth } from "../../auth/components/AuthProvider";
import { useOwnSearch } from "../../auth/components/useOwnSearch";
import { Button, usePromisePortal } from "../../components";
import { openOrTell } from "../../components/openOrTell";
import { Page } from "../../components/Page";
import { useSingleTap } from "../../components/useSingleTap";
import { useStable } from "../../components/useStable";
import { afterFirstScreen } from "../../core/async/firstScreen";
import { t } from "../../core/translator";
import { QueryState } from "../../graphql/client";
import { ExternalLinks, readExternalLinks } from "../../help/components/ExternalLinks";
import { lazyScreen } from "../../router";
import { selectFeatureToggleEnabled } from "../../state/featureToggles";
import { selectTimeclockEnabled } from "../../state/settings/selectors";
import { NoPeople, PeopleTable } from "./PeopleTable";
import { readPeople, usePeople } from "./usePeople";
import { usePopups } from "./usePopups";

/**
 * Loaded apart from the page. The Suspense around it below covers the case that a tap comes before
 * the code has arrived.
 */
const HomePopups = lazyScreen(() => import("./HomePopups"));
const selectHasExternalLinks = selectFeatureToggleEnabled("EXTERNAL_LINKS");

/** Loads both before the first drawing, since links that come later would push people away from under a finger. */
export const readFirst = () => Promise.all([readPeople(), readExternalLinks()]);

/** Everybody who works here. A tap on a name opens the time clock, or a login on devices without one. */
export const People = () => {
  const hasExternalLinks = useSelector(selectHasExternalLinks);
  const isTimeclockEnabled = useSelector(selectTimeclockEnabled);
  const { isAuthed, isSharedDevice, login } = useAuth();
  const { showPortal } = usePromisePortal();
  const { query, answer } = usePeople();
  const { sequence, open } = usePopups();
  const [searchString, setSearchString] = useState("");
  // Text from this hook and from the page's search field ends up in the same state, so the table
  // has one search to follow.
  const { ref } = useOwnSearch(setSearchString);
  // Undefined as long as there is no answer, which also holds back the pop-ups, since they look up
  // their person in this list.
  const people = answer?.people;

  // Must stay the same function at each drawing: the table and its rows are memoised, and a new
  // one would make them all draw again.
  const select = useStable((personId: string) => {
    if (isTimeclockEnabled) open("timeClock", personId);
    else void login(undefined, personId);
  });
  const showPicture = useStable((personId: string) => open("profilePicture", personId));
  // Somebody's own device without a time clock has nobody to sign in.
  const leadsOn = isTimeclockEnabled || isSharedDevice;
  // Fetches the report's code when it is asked for. If that fails, the promise rejects before
  // anything is shown, and openOrTell gets the rejection.
  const showTimecard = async () => {
    const { default: TimecardReport } = await import("../timecard/TimecardReport");
    showPortal(TimecardReport);
  };
  const openTimecard = useSingleTap(() => void openOrTell(showTimecard));
  // Loads the pop-ups' code early, so that nobody waits for it after a tap.
  useEffect(() => void afterFirstScreen().then(HomePopups.preload), []);
  // The key of the pop-ups joins person and punch time, so another person or another punch time
  // mounts them anew. Without it, state such as isClockingOut in OverMaxShiftModal could carry
  // over to whoever comes next. If the answer has no settings, the pop-ups get an empty object, in
  // which each setting reads as undefined.
  return (
    <View style={styles.fill}>
      {hasExternalLinks && <ExternalLinks />}
      <Page
        title={isTimeclockEnabled ? t("Timeclock") : t("Home")}
        scrolls={false}
        onSearch={setSearchString}
        search={{ ref }}
        actions={
          isAuthed &&
          isTimeclockEnabled && (
            <Button asLink onPress={() => openTimecard()} style={styles.timecard}>
              {t("MY TIMECARD")}
            </Button>
          )
        }
      >
        <QueryState query={query} data={people} empty={<NoPeople />}>
          {(shown) => (
            <PeopleTable
              people={shown}
              searchString={searchString}
              isTimeclockEnabled={isTimeclockEnabled}
              onRowClick={leadsOn ? select : undefined}
              onPressPersonThumbnail={showPicture}
            />
          )}
        </QueryState>
      </Page>
      {sequence && people && (
        <Suspense>
          <HomePopups
            key={`${sequence.personId} ${sequence.punchTime}`}
            sequence={sequence}
            people={people}
            settings={answer.settings ?? {}}
          />
        </Suspense>
      )}
    </View>
  );
};

const styles = StyleSheet.create({ fill: { flex: 1 }, timecard: { minWidth: 140 } });
