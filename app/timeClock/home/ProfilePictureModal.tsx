import { useSelector } from "react-redux";
import { Button, useDimensions, usePromisePortal } from "../../components";
import { AppPermissionBottomSheet } from "../../components/AppPermissionBottomSheet";
import { askForCamera } from "../../components/camera/CameraAccess";
import { PERMISSION_RESULTS } from "../../components/camera/constants";
import { DialogBox } from "../../components/DialogBox";
import { useIsThere } from "../../components/photo/useIsThere";
import type { State } from "../../core/store/state";
import { t } from "../../core/translator";
import { PersonAvatar } from "../../people/PersonAvatar";
import { selectMayTakePhoto } from "../../team/rights";
import { useTakePicture } from "../../team/useTakePicture";
import type { ClockPerson } from "./usePeople";

interface Props {
  readonly person: ClockPerson;
  readonly close: () => void;
}

const getTitle = ({ firstName, lastName }: ClockPerson): string =>
  firstName && lastName
    ? t("%{firstName} %{lastName}'s Photo", { firstName, lastName })
    : t("New Person's Photo");

/** A large picture of a person. Those who may change it can take another one. */
export const ProfilePictureModal = ({ person, close }: Props) => {
  const { width, height } = useDimensions();
  const widest = width - MARGINS;
  const size = Math.min(LARGEST, widest - PADDING, height - AROUND);
  const { showPortal } = usePromisePortal();
  const isEditable = useSelector((state: State) => selectMayTakePhoto(state, person));
  const takePicture = useTakePicture(person);
  const isThere = useIsThere();
  const retake = async () => {
    const permission = await askForCamera();
    // The question can be answered long after this was closed, by somebody else.
    if (!isThere()) return;
    if (permission === PERMISSION_RESULTS.GRANTED) return takePicture();
    showPortal(AppPermissionBottomSheet, {
      headerText: t("Turn on Camera"),
      message: t('To take pictures with Kevra app "Go to Settings" below and turn on "Camera" permission'),
    });
  };
  return (
    <DialogBox
      title={getTitle(person)}
      close={close}
      innerStyle={{ width: Math.min(widest, Math.max(size + PADDING, ROOM_FOR_TITLE)) }}
    >
      <DialogBox.Content centered>
        <PersonAvatar person={person} size={size} />
      </DialogBox.Content>
      {isEditable && (
        <DialogBox.Footer>
          <Button type="gray" outlined onPress={() => void retake()}>
            {t("Retake")}
          </Button>
          <Button onPress={close}>{t("Done")}</Button>
        </DialogBox.Footer>
      )}
    </DialogBox>
  );
};

const LARGEST = 450;
const PADDING = 48;
const MARGINS = 32;
/** The height that the screen and the dialog need above and below the picture. */
const AROUND = 220;
/** The least width of the dialog, for its title and buttons. */
const ROOM_FOR_TITLE = 360;
