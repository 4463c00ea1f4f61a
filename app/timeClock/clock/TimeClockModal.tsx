import { useEffect, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { PinEntry } from "../../auth/components/pinLogin/PinEntry";
import { PinPad } from "../../auth/components/pinLogin/PinPad";
import { usePinEntry } from "../../auth/components/pinLogin/usePinEntry";
import { PinState } from "../../auth/login/pin";
import { Text, useDimensions } from "../../components";
import { PanelHeader } from "../../components/DialogBox/PanelHeader";
import { CentredPanel } from "../../components/portal/CentredPanel";
import { isTabletOrBigger } from "../../components/theme/isMobile";
import { useAbandoned } from "../../components/useAbandoned";
import { useMinute } from "../../components/useMinute";
import { useStable } from "../../components/useStable";
import { attempt } from "../../core/async/attempt";
import { getFullName } from "../../core/text/names";
import { nowInSeconds } from "../../core/time";
import { t } from "../../core/translator";
import { QueryState, useLatestAnswer } from "../../graphql/client";
import { prepareToWrite } from "../../graphql/client/networkLocal";
import { clock } from "../../platform/clock";
import { selectAuthedPerson } from "../../state/auth/personAuth";
import type { HomePopupProps } from "../home/usePopups";
import { useShifts } from "../records/useShifts";
import { getBlockEarlyPunchInMessage, getMessageForFlag } from "../rules/flagMessages";
import { getFlags, isClockInRefused } from "../rules/flags";
import { isClockedIn, isOnBreak } from "../rules/punchState";
import type { ScheduleShift } from "../rules/types";
import { isAdminPunch, isBlockedPunch } from "../rules/whoPunches";
import { AdminMessage } from "./AdminMessage";
import { ClockPanel } from "./ClockPanel";
import { FlagFooterMessage } from "./FlagFooterMessage";
import { useEndOtherSession } from "./useEndOtherSession";

interface Props extends HomePopupProps {
  /** Unix seconds of the tap on the person. */
  readonly punchTime: number;
}

/** Milliseconds until the clock closes after the PIN. Otherwise somebody who walks away would leave it open. */
const LONGEST_STAY = 60_000;
/** The same after the last touch. Whoever comes back later would be compared with the shifts of another day. */
const LONGEST_WAIT = 3_600_000;

/** The clock of one person. After their PIN they clock in and out and take breaks here. */
export const TimeClockModal = ({ punchTime, ...given }: Props) => {
  const { person, settings, close } = given;
  const { width } = useDimensions();
  const isWide = isTabletOrBigger(width);
  const [isPadDone, setIsPadDone] = useState(false);
  const pinEntry = usePinEntry(person, () => setIsPadDone(true));
  // Beside the pad nobody presses the clock by typing on.
  const isPinEntered = isPadDone || (isWide && pinEntry.pin.pinState === PinState.CORRECT);
  useEndOtherSession(person.id, isPinEntered);
  const query = useShifts(person, punchTime, settings);
  // The clock and its camera stay when somebody is signed out.
  const answer = useLatestAnswer(query);

  // Loads the code for saving early: a punch may follow the last digit at once.
  useEffect(() => void attempt("MUTATIONS_NOT_LOADED", prepareToWrite), []);
  const leave = useStable(close);
  useEffect(() => {
    if (!isPinEntered) return undefined;
    const timer = clock.setTimeout(leave, LONGEST_STAY);
    return () => clock.clearTimeout(timer);
  }, [isPinEntered, leave]);
  // That timer stands still while the device sleeps.
  useAbandoned({ longestPause: isPinEntered ? LONGEST_STAY : LONGEST_WAIT, leave: close });

  return (
    <CentredPanel
      onDismiss={close}
      onKeyDown={({ nativeEvent }) => pinEntry.onKey(nativeEvent.key)}
      style={{ width: isWide ? 680 : 420 }}
    >
      <PanelHeader title={getFullName(person)} onClosePress={close} />
      <QueryState query={query} data={answer}>
        {({ scheduleShifts }) => (
          <Content
            {...given}
            shifts={scheduleShifts ?? []}
            isPinEntered={isPinEntered}
            isPadDone={isPadDone}
            pinEntry={pinEntry}
          />
        )}
      </QueryState>
    </CentredPanel>
  );
};

const HIGHEST_PAD = 420;
/** The height at which the keys can just be hit. */
const LOWEST_PAD = 280;
const ROOM_AROUND_PAD = 100;
const getPadHeight = (windowHeight: number): number =>
  Math.min(HIGHEST_PAD, Math.max(LOWEST_PAD, windowHeight - ROOM_AROUND_PAD));

interface ContentProps extends HomePopupProps {
  readonly shifts: readonly ScheduleShift[];
  readonly isPinEntered: boolean;
  readonly isPadDone: boolean;
  readonly pinEntry: ReturnType<typeof usePinEntry>;
}

/** The PIN pad beside the clock. On a phone the clock takes the place of the PIN pad. */
const Content = ({ isPinEntered, isPadDone, pinEntry, ...given }: ContentProps) => {
  const { person, settings, shifts, close } = given;
  const { width, height } = useDimensions();
  const isWide = isTabletOrBigger(width);
  const signedIn = useSelector(selectAuthedPerson);
  const isForSomebodyElse = isAdminPunch(signedIn, person);
  const isAtWork = isClockedIn(person);
  // Somebody who comes too early waits here until they may clock in.
  useMinute();
  const flags = getFlags(shifts, nowInSeconds(), !isAtWork, person.latestClockPunch, settings);
  const isRefused = isBlockedPunch(signedIn, {
    isAgainstRule: !isAtWork && isClockInRefused(flags, settings),
  });
  const footer = isRefused || isOnBreak(person) ? null : getMessageForFlag(flags, settings);
  const mayPunch = isPinEntered || isForSomebodyElse;
  const hasPad = !isForSomebodyElse && !isRefused;
  return (
    <ScrollView style={styles.scroll}>
      <View style={isWide && styles.columns}>
        {(isWide || mayPunch) && (
          <View style={isWide && styles.column}>
            <ClockPanel
              {...given}
              isForSomebodyElse={isForSomebodyElse}
              isPinEntered={isPinEntered}
              isRefused={isRefused}
              isDisabled={!mayPunch || isRefused}
            />
            {isForSomebodyElse && !isWide && <AdminMessage person={person} variant="body2" />}
          </View>
        )}
        {(isWide || !mayPunch) && (
          <View style={isWide && [styles.column, hasPad && styles.top]}>
            {isForSomebodyElse && <AdminMessage person={person} variant="h5" />}
            {isRefused && (
              <Text variant="h5" style={styles.refusal}>
                {getBlockEarlyPunchInMessage(flags, settings)}
              </Text>
            )}
            {hasPad && (
              <View style={{ height: getPadHeight(height) }}>
                <PinEntry {...pinEntry.pin} acceptedText={t("Correct pin")} />
                <PinPad disabled={pinEntry.isLocked || isPadDone} onPress={pinEntry.enter} onCancel={close} />
              </View>
            )}
          </View>
        )}
      </View>
      {footer && <FlagFooterMessage {...footer} style={styles.footer} />}
    </ScrollView>
  );
};

const styles = StyleSheet.create({
  scroll: { flexGrow: 0, flexShrink: 1 },
  columns: { flexDirection: "row", alignItems: "center" },
  column: { flex: 1 },
  // Starts at the top, so that nobody has to scroll for the last keys on a low screen.
  top: { alignSelf: "flex-start" },
  refusal: { padding: 24, textAlign: "center" },
  footer: { paddingHorizontal: 24, paddingTop: 12, paddingBottom: 16 },
});
