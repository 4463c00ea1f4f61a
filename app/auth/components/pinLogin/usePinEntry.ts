import { useEffect, useState } from "react";
import { useSelector } from "react-redux";
import { withOurDigits } from "../../../core/numbers/numberText";
import { clock } from "../../../platform/clock";
import type { Person } from "../../../state/auth/person";
import { selectPinLength } from "../../../state/settings/companySettings";
import { PinMetrics } from "../../login/loginMetrics";
import { DELETE_KEY, PinState, checkPin, getLockDuration, pressPinKey } from "../../login/pin";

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

/** Collects the digits and compares them with the person's PIN. This only needs data on the device. */
export const usePinEntry = (person: PersonWithPin, onCorrectPinEntry: () => void) => {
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
  useEffect(() => () => PinMetrics.cancel(), []);

  const enter = async (key: string) => {
    if (isLocked || pinState === PinState.CORRECT) return;
    const next = pressPinKey(key, value, length, pinState);
    if (next === value) return;
    PinMetrics.begin();
    if (key === DELETE_KEY) PinMetrics.mark("delete_tapped");
    setValue(next);
    setPinState(PinState.INCOMPLETE);
    if (next.length < length) return;
    const result = await checkPin(next, length, person);
    if (result.pinState === PinState.CORRECT) PinMetrics.end();
    else PinMetrics.mark("invalid_pin");
    if (result.pinState === PinState.LOCKED) {
      setLockDuration(result.lockDuration);
      setValue("");
    } else {
      setPinState(result.pinState);
      if (result.pinState === PinState.CORRECT) onCorrectPinEntry();
    }
  };

  const pin: EnteredPin = { length, entered: value.length, pinState, lockDuration };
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
