import { useEffect, useRef, useState } from "react";
import { useSelector } from "react-redux";
import { withOurDigits } from "../../../core/numbers/numberText";
import { clock, type TimerHandle } from "../../../platform/clock";
import type { Person } from "../../../state/auth/person";
import { selectPinLength } from "../../../state/settings/companySettings";
import { PinMetrics } from "../../login/loginMetrics";
import { checkPin, DELETE_KEY, getLockDuration, NOTHING_TYPED, PinState, pressPinKey } from "../../login/pin";

export interface PersonWithPin extends Pick<Person, "id" | "firstName" | "lastName"> {
  readonly pin?: string | null;
}

/** What the PIN pad shows of an entry. */
export interface EnteredPin {
  readonly length: number;
  readonly entered: number;
  readonly pinState: PinState;
  /** Minutes until PINs can be entered again, by anybody. */
  readonly lockDuration: number;
}

const LOOK_AT_LOCK_EVERY = 5000;
/** Milliseconds in which people type the next digit of a PIN that they have begun. */
const NEXT_DIGIT = 1000;

const EMPTY = { entered: 0, pinState: PinState.INCOMPLETE } as const;

/** Collects the digits and compares them with the person's PIN. This only needs data on the device. */
export const usePinEntry = (person: PersonWithPin, onCorrectPinEntry: () => void) => {
  const typed = useRef(NOTHING_TYPED);
  const isRight = useRef(false);
  const [shown, show] = useState<Pick<EnteredPin, "entered" | "pinState">>(EMPTY);
  const [lockDuration, setLockDuration] = useState(0);
  const leaving = useRef<TimerHandle>(undefined);
  const isLocked = lockDuration > 0;
  const length = useSelector(selectPinLength);

  useEffect(() => {
    const look = () => void getLockDuration().then(setLockDuration);
    look();
    const timer = clock.setInterval(look, LOOK_AT_LOCK_EVERY);
    return () => clock.clearInterval(timer);
  }, []);
  useEffect(
    () => () => {
      clock.clearTimeout(leaving.current);
      PinMetrics.cancel();
    },
    [],
  );

  /**
   * With the PIN 1212, somebody types "12", hesitates and begins anew. The next "12" lets them in, but another "12" follows,
   * which must not press what comes in place of the pad. So the pad stays until a second after the last digit.
   */
  const leaveAfterRest = () => {
    clock.clearTimeout(leaving.current);
    leaving.current = clock.setTimeout(() => {
      leaving.current = undefined;
      onCorrectPinEntry();
    }, NEXT_DIGIT);
  };

  const enter = async (key: string) => {
    if (leaving.current) leaveAfterRest();
    if (isLocked || isRight.current) return;
    const now = pressPinKey(key, typed.current, length);
    typed.current = now;
    PinMetrics.begin();
    if (key === DELETE_KEY) PinMetrics.mark("delete_tapped");
    const { entry, last, inOneGo } = now;
    show({ entered: entry.length, pinState: PinState.INCOMPLETE });
    // After a slip, "91234" lets in whoever has 1234, though the pad shows "9123" and then "4".
    isRight.current = last.length === length && last === person.pin;
    if (!isRight.current && entry.length < length) return;
    const result = await checkPin(last, length, person);
    if (result.pinState === PinState.CORRECT) PinMetrics.end();
    else PinMetrics.mark("invalid_pin");
    if (result.pinState === PinState.LOCKED) {
      setLockDuration(result.lockDuration);
      typed.current = NOTHING_TYPED;
      isRight.current = false;
      show(EMPTY);
      return;
    }
    // While "9123" was compared, "4" may have begun the next entry.
    if (typed.current === now) show({ entered: length, pinState: result.pinState });
    if (result.pinState !== PinState.CORRECT) return;
    const mayTypeOn = inOneGo.length < length && last.startsWith(inOneGo);
    if (mayTypeOn) leaveAfterRest();
    else onCorrectPinEntry();
  };

  const pin: EnteredPin = { length, ...shown, lockDuration };
  return {
    pin,
    isLocked,
    enter: (key: string) => void enter(key),
    /** Takes the keys of a keyboard while the pop-up is open. */
    onKey: (typed: string) => {
      const key = withOurDigits(typed);
      if (/^\d$/.test(key)) void enter(key);
      else if (key === "Backspace") void enter(DELETE_KEY);
    },
  };
};
