import { getFullName } from "../../../core/text/names";
import { LoginModal } from "./LoginModal";
import { PinEntry } from "./PinEntry";
import { PinPad } from "./PinPad";
import { type PersonWithPin, usePinEntry } from "./usePinEntry";

interface Props {
  readonly person: PersonWithPin;
  readonly onCorrectPinEntry: () => void;
  readonly onGoBack: () => void;
  readonly cancel: () => void;
}

/** Last step of the login: the PIN. */
export const PinModal = ({ person, onCorrectPinEntry, onGoBack, cancel }: Props) => {
  const { pin, isLocked, enter, onKey } = usePinEntry(person, onCorrectPinEntry);
  return (
    <LoginModal title={getFullName(person)} cancel={cancel} onBack={onGoBack} onKey={onKey}>
      <PinEntry {...pin} />
      <PinPad disabled={isLocked} onPress={enter} onCancel={cancel} />
    </LoginModal>
  );
};
