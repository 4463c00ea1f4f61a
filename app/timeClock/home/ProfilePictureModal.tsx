import { DialogBox } from "../../components/DialogBox";
import { t } from "../../core/translator";
import { PersonAvatar } from "../../people/PersonAvatar";
import type { ClockPerson } from "./usePeople";

interface Props {
  readonly person: ClockPerson;
  readonly close: () => void;
}

const getTitle = ({ firstName, lastName }: ClockPerson): string =>
  firstName && lastName
    ? t("%{firstName} %{lastName}'s Photo", { firstName, lastName })
    : t("New Person's Photo");

export const ProfilePictureModal = ({ person, close }: Props) => (
  <DialogBox title={getTitle(person)} close={close} innerStyle={WIDTH}>
    <DialogBox.Content centered>
      <PersonAvatar person={person} size={450} />
    </DialogBox.Content>
  </DialogBox>
);

const WIDTH = { width: 500 };
