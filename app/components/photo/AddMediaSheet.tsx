import { useEffect, useEffectEvent, useState } from "react";
import { logGeneral } from "../../core/logging";
import { t } from "../../core/translator";
import { pictures } from "../../platform/pictures";
import { BottomSheet } from "../BottomSheet";
import type { IconName } from "../icon/Icon";
import type { PopupProps } from "../portal/host";
import SnackbarManager from "../snackbar/SnackbarManager";
import { useKeptOpen } from "../useUnsaved";
import { PhotoCaptureModal } from "./PhotoCaptureModal";
import { VideoCaptureModal } from "./VideoCaptureModal";

interface Medium {
  /** A copy, which is the caller's to keep or to remove. A film's ends in "mp4" or "mov". */
  readonly path: string;
}

type Source = "camera" | "video" | "library";

interface Props extends PopupProps<Medium | readonly Medium[]> {
  /** From where it comes. People choose where there are several. */
  readonly options?: readonly Source[];
  /** Above that choice. */
  readonly header?: string;
  /** Several pictures can be chosen from the library. */
  readonly multiple?: boolean;
}

/** Gets a picture or a film from the camera, or from those that the device keeps. */
export const AddMediaSheet = ({
  options = ["camera", "library"],
  header = t("Add a picture"),
  multiple = false,
  ...popup
}: Props) => {
  const [chosen, setChosen] = useState(options.length === 1 ? options[0] : undefined);
  if (chosen === "camera") return <PhotoCaptureModal {...popup} />;
  if (chosen === "video") return <VideoCaptureModal {...popup} />;
  if (chosen === "library")
    return <Library {...popup} multiple={multiple} withFilms={options.includes("video")} />;
  return <Choice {...popup} options={options} header={header} choose={setChosen} />;
};

const ROWS: Readonly<Record<Source, readonly [icon: IconName, getText: () => string]>> = {
  camera: ["camera-outline", () => t("Take a photo")],
  video: ["video-outline", () => t("Record a video")],
  library: ["image-multiple-outline", () => t("Choose from this device")],
};

interface ChoiceProps extends Pick<PopupProps, "open" | "cancel"> {
  readonly options: readonly Source[];
  readonly header: string;
  readonly choose: (source: Source) => void;
}

const Choice = ({ options, header, choose, open, cancel }: ChoiceProps) => (
  <BottomSheet
    visible={open}
    onClose={cancel}
    overlayAccessibilityLabel={t("Close")}
    renderHeader={() => <BottomSheet.Header title={header} />}
    renderContent={() =>
      options.map((source) => {
        const [iconName, getText] = ROWS[source];
        return (
          <BottomSheet.RowItem
            key={source}
            iconName={iconName}
            text={getText()}
            onPress={() => choose(source)}
          />
        );
      })
    }
  />
);

interface LibraryProps extends Pick<Props, "cancel" | "complete"> {
  readonly multiple: boolean;
  readonly withFilms: boolean;
}

/** The system's own chooser, which stands above everything by itself. */
const Library = ({ multiple, withFilms, cancel, complete }: LibraryProps) => {
  const choose = useEffectEvent(async () => {
    try {
      const chosen = (await pictures.choose({ multiple, withFilms })).map((path) => ({ path }));
      const [first] = chosen;
      if (first) return complete(multiple ? chosen : first);
    } catch (error) {
      logGeneral.error("PICTURES_NOT_READ", error);
      SnackbarManager.show(t("The pictures could not be read. Try again."));
    }
    cancel();
  });
  useEffect(() => void choose(), []);
  // What somebody does in the chooser doesn't count as activity here.
  useKeptOpen(true);
  return null;
};
