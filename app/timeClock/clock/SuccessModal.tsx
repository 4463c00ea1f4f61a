/*
 * Confirms a stored punch or break with the photo, the details and any flag, then closes by
 * itself. The footer offers what may come next: a clock-in after a clock-out more than an hour
 * old, or the end of a break or a clock-out after a forgotten entry. Those last two pass through
 * enter, which opens the form directly only for an admin's punch or after a PIN, and otherwise
 * starts again. useCountdown drives the closing, and PunchPicture shows the photo or says that
 * there is none.
 */
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { Button, Icon, layoutMetrics, Text, useAppTheme, useDimensions } from "../../components";
import { DialogBox } from "../../components/DialogBox";
import { ResolveUriImage } from "../../components/image/ResolveUriImage";
import { isTabletOrBigger } from "../../components/theme/isMobile";
import { useAbandoned } from "../../components/useAbandoned";
import { useStable } from "../../components/useStable";
import { SUCCESS_MODAL_TYPES } from "../../core/constants";
import { getFullName } from "../../core/text/names";
import { nowInSeconds, ONE_HOUR_IN_SECONDS } from "../../core/time";
import { t } from "../../core/translator";
import { getFullPath } from "../../database/paths";
import { clock } from "../../platform/clock";
import { selectLocationId } from "../../state/auth/deviceAuth";
import { selectAuthedPerson } from "../../state/auth/personAuth";
import { selectDevicePreferences } from "../../state/settings/selectors";
import type { HomePopupProps, Success } from "../home/usePopups";
import { getMessageForFlag } from "../rules/flagMessages";
import type { PunchFlags } from "../rules/flags";
import type { ClockAction } from "../rules/types";
import { isAdminPunch } from "../rules/whoPunches";
import { isNextDay } from "./actions";
import { FlagFooterMessage } from "./FlagFooterMessage";
import { SuccessModalButtons } from "./SuccessModalButtons";
import { SuccessModalContent } from "./SuccessModalContent";

interface Props
  extends Pick<HomePopupProps, "person" | "settings" | "onForgot" | "startAgain" | "close">, Success {
  /** The person isn't on the list any more. */
  readonly hasLeft: boolean;
  readonly flags?: PunchFlags;
}

/**
 * Serves as the start of the countdown and, times 1000, as the longest pause in milliseconds, so
 * both ways of closing agree on ten seconds.
 */
const SECONDS = 10;
const PHOTO_SIZE = 150;

/** Counts down until the window closes by itself, since there may be a queue. */
const useCountdown = (onEnd: () => void): number => {
  const [remainingSeconds, setRemainingSeconds] = useState(SECONDS);
  // Lets the effects below call the closing function without starting anew whenever the parent
  // passes another one.
  const end = useStable(onEnd);
  // Runs once per mount. The updater form is needed because the callback would otherwise keep
  // seeing the first value and stop at 9.
  useEffect(() => {
    const timer = clock.setInterval(() => setRemainingSeconds((seconds) => seconds - 1), 1000);
    return () => clock.clearInterval(timer);
  }, []);
  // Closing is a side effect on the parent, so it happens here and not inside the state updater.
  // From 10, the tenth tick reaches 0 and ends it.
  useEffect(() => {
    if (remainingSeconds <= 0) end();
  }, [remainingSeconds, end]);
  // The timer stands still while the device sleeps.
  useAbandoned({ longestPause: SECONDS * 1000, leave: end });
  return remainingSeconds;
};

/**
 * The translator picks the form by count, so the last second reads "1 second".
 */
const DISMISSING = {
  one: "Dismissing in %{count} second",
  other: "Dismissing in %{count} seconds",
};

/** Confirms a punch or break. */
export const SuccessModal = ({
  person,
  settings,
  flags,
  successPhoto,
  hasEnteredPin = false,
  hasLeft,
  isForgotten = false,
  onForgot,
  startAgain,
  close,
  ...success
}: Props) => {
  const { clockPicturesOn } = useSelector(selectDevicePreferences).advanced;
  const { width } = useDimensions();
  const remainingSeconds = useCountdown(close);
  // Relies on the numeric order of SUCCESS_MODAL_TYPES: whatever is not above CLOCK_OUT counts as
  // a clock punch. A new type placed below it would get the flag message and the extra buttons
  // too.
  const isClockPunch = SUCCESS_MODAL_TYPES[success.type] <= SUCCESS_MODAL_TYPES.CLOCK_OUT;
  // Whoever enters only now when they left, perhaps yesterday, may be at work again.
  const mayBeBack =
    success.type === "CLOCK_OUT" && !hasLeft && nowInSeconds() - success.clockTimestamp > ONE_HOUR_IN_SECONDS;
  // Yesterday's break has ended, and the work that went on after it hasn't.
  const mayHaveGone = success.type === "BREAK_OUT" && isForgotten && isNextDay(person);
  // Once an admin who punched for the person is signed out, anybody may stand here.
  const mayEnter = isAdminPunch(useSelector(selectAuthedPerson), person) || hasEnteredPin;
  // The photo is null because this window has no camera. A person who may not enter directly goes
  // back to the start and has to identify themselves there.
  const enter = (action: ClockAction) => (mayEnter ? onForgot(action, null) : startAgain());
  // Breaks get no flag message. For clock punches the message is shown further down only if it has
  // a flag, so a harmless one stays hidden.
  const flagMessage = isClockPunch && flags ? getMessageForFlag(flags, settings) : null;
  return (
    <DialogBox accessibilityLabel={getFullName(person)} close={close} innerStyle={styles.dialog}>
      <DialogBox.Content paddingVertical={24} style={styles.content}>
        {(successPhoto || clockPicturesOn) && <PunchPicture name={successPhoto} />}
        <View style={styles.texts}>
          <Text variant="h5">{getFullName(person)}</Text>
          <SuccessModalContent
            {...success}
            latestPunch={person.latestClockPunch}
            allowBreaks={settings.allowUnpaidBreaks === true}
          />
          {flagMessage?.hasFlag && <FlagFooterMessage {...flagMessage} style={styles.flag} />}
        </View>
      </DialogBox.Content>
      <DialogBox.Footer direction={isTabletOrBigger(width) ? "horizontal" : "vertical"}>
        <Text variant="body2" style={styles.countdown}>
          {t(DISMISSING, { count: remainingSeconds })}
        </Text>
        {isClockPunch && (
          <SuccessModalButtons
            person={person}
            type={success.type}
            hasEnteredPin={hasEnteredPin}
            close={close}
          />
        )}
        {mayBeBack && (
          <Button outlined type="gray" onPress={startAgain}>
            {t("CLOCK IN")}
          </Button>
        )}
        {success.type === "BREAK_IN" && isForgotten && (
          // Whoever is back already enters when that was: the clock would end the break now.
          <Button outlined type="gray" onPress={() => enter("BREAK_OUT")}>
            {t("END BREAK")}
          </Button>
        )}
        {mayHaveGone && (
          <Button outlined type="gray" onPress={() => enter("CLOCK_OUT")}>
            {t("Forgot to clock out")}
          </Button>
        )}
        <Button onPress={close}>{t("Done").toUpperCase()}</Button>
      </DialogBox.Footer>
    </DialogBox>
  );
};

/** The photo of a punch. A punch counts without it, but people who expect one should know. */
const PunchPicture = ({ name }: { readonly name?: string | null }) => {
  const { colors } = useAppTheme();
  const locationId = useSelector(selectLocationId) ?? "";
  // The name is only part of a path and is completed with the location's id. The hooks above have
  // to run before this return.
  if (name) return <ResolveUriImage uri={getFullPath(name, locationId)} style={styles.photo} />;
  // Reached when clock pictures are on but this punch has none. A photo that does exist is shown
  // even if pictures are switched off.
  return (
    <View style={[styles.photo, styles.noPhoto, { backgroundColor: colors.gray100 }]}>
      <Icon name="camera-off-outline" color={colors.textMuted} />
      <Text variant="body2" style={{ color: colors.textMuted }}>
        {t("Without a photo")}
      </Text>
    </View>
  );
};

/**
 * The texts ask for 240 beside a photo of 150 and a gap of 24, so below a content width of 414
 * they wrap under the photo. The automatic margin of the countdown pushes the buttons to the far
 * end of a horizontal footer.
 */
const styles = StyleSheet.create({
  dialog: { width: 640 },
  content: { flexDirection: "row", flexWrap: "wrap", gap: 24 },
  texts: { flexGrow: 1, flexShrink: 1, flexBasis: 240, gap: 12 },
  flag: { justifyContent: "flex-start" },
  photo: { width: PHOTO_SIZE, height: PHOTO_SIZE, borderRadius: layoutMetrics.borderRadius.med },
  noPhoto: { alignItems: "center", justifyContent: "center", gap: 8 },
  countdown: { marginRight: "auto" },
});
