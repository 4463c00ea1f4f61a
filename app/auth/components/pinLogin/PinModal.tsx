import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { type AppTheme, Text, useAppTheme, useDynamicStyleSheet } from "../../../components";
import { HeardText } from "../../../components/Text";
import { getFullName } from "../../../core/text/names";
import { t } from "../../../core/translator";
import { clock } from "../../../platform/clock";
import { type Person } from "../../../state/auth/person";
import { selectPinLength } from "../../../state/settings/companySettings";
import { DELETE_KEY, PinState, checkPin, getLockDuration, pressPinKey } from "../../login/pin";
import { LoginModal, ModalSize, useModalSize } from "./LoginModal";
import { PinPad } from "./PinPad";

export interface PersonWithPin extends Pick<Person, "id" | "firstName" | "lastName"> {
  readonly pin?: string | null;
}

interface Props {
  readonly person: PersonWithPin;
  readonly onCorrectPinEntry: () => void;
  readonly onGoBack: () => void;
  readonly cancel: () => void;
}

const LOOK_AT_LOCK_EVERY = 5000;

/** The PIN of the chosen person. The data on the device is enough to check it. */
export const PinModal = ({ person, onCorrectPinEntry, onGoBack, cancel }: Props) => {
  const [value, setValue] = useState("");
  const [pinState, setPinState] = useState<PinState>(PinState.INCOMPLETE);
  const [lockDuration, setLockDuration] = useState(0);
  const isLocked = lockDuration > 0;
  const length = useSelector(selectPinLength);

  useEffect(() => {
    const look = () => void getLockDuration().then(setLockDuration);
    look();
    const timer = clock.setInterval(look, LOOK_AT_LOCK_EVERY);
    return () => clock.clearInterval(timer);
  }, []);

  const enter = async (key: string) => {
    if (isLocked || pinState === PinState.CORRECT) return;
    const next = pressPinKey(key, value, length, pinState);
    if (next === value) return;
    setValue(next);
    setPinState(PinState.INCOMPLETE);
    if (next.length < length) return;
    const result = await checkPin(next, length, person);
    if (result.pinState === PinState.LOCKED) {
      setLockDuration(result.lockDuration);
      setValue("");
    } else {
      setPinState(result.pinState);
      if (result.pinState === PinState.CORRECT) onCorrectPinEntry();
    }
  };

  return (
    <LoginModal
      title={getFullName(person)}
      headerIcon="arrow-left"
      onHeaderIconPress={onGoBack}
      onKey={(key) => {
        if (/^\d$/.test(key)) void enter(key);
        else if (key === "Backspace") void enter(DELETE_KEY);
      }}
    >
      <PinEntry length={length} entered={value.length} pinState={pinState} lockDuration={lockDuration} />
      <PinPad disabled={isLocked} onPress={(key) => void enter(key)} onCancel={cancel} />
    </LoginModal>
  );
};

const DOT = 20;
const LARGE_DOT = 24;

interface EntryProps {
  readonly length: number;
  readonly entered: number;
  readonly pinState: PinState;
  readonly lockDuration: number;
}

const TRY_AGAIN = { one: "Try again in %{count} minute", other: "Try again in %{count} minutes" };

const PinEntry = ({ length, entered, pinState, lockDuration }: EntryProps) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  const isLarge = useModalSize() === ModalSize.LARGE;
  const isLocked = lockDuration > 0;
  const isWrong = pinState === PinState.INCORRECT;
  const isRight = pinState === PinState.CORRECT;
  const result = isWrong || isLocked ? colors.error : isRight ? colors.green700 : undefined;
  const color = isLocked ? colors.text : (result ?? colors.text);
  return (
    <View style={[styles.entry, isLarge && styles.largeEntry]}>
      <View aria-live="polite" style={styles.dots}>
        {/* Only a text is read out when it changes. */}
        <HeardText>{t("%{entered} of %{length} digits", { entered, length })}</HeardText>
        {Array.from({ length }, (_, index) => (
          <View
            key={index}
            style={[
              styles.dot,
              isLarge && styles.largeDot,
              index < entered && { borderColor: color, borderWidth: (isLarge ? LARGE_DOT : DOT) / 2 },
            ]}
          />
        ))}
      </View>
      <Text role="status" variant="subtitle2" style={{ color: result ?? colors.textMuted }}>
        {isLocked
          ? t(TRY_AGAIN, { count: lockDuration })
          : isWrong
            ? t("Incorrect pin")
            : t("Enter your pin")}
      </Text>
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    entry: { alignItems: "center", gap: 12, paddingTop: 4, paddingBottom: 12 },
    largeEntry: { gap: 16, paddingBottom: 16 },
    dots: { flexDirection: "row", gap: 16 },
    dot: { width: DOT, height: DOT, borderRadius: DOT / 2, borderWidth: 2, borderColor: colors.border },
    largeDot: { width: LARGE_DOT, height: LARGE_DOT, borderRadius: LARGE_DOT / 2 },
  });
