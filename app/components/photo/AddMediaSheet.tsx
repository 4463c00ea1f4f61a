import { useEffect, useEffectEvent, useState } from "react";
import { logGeneral } from "../../core/logging";
import { t } from "../../core/translator";
import { cameraAccess } from "../../platform/camera";
import { pictures } from "../../platform/pictures";
import { BottomSheet } from "../BottomSheet";
import type { IconName } from "../icon/Icon";
import type { PopupProps } from "../portal/host";
import SnackbarManager from "../snackbar/SnackbarManager";
import { useKeptOpen } from "../useUnsaved";
import { CropModal } from "./CropModal";
import { PhotoCaptureModal } from "./PhotoCaptureModal";
import { removePhotos } from "./removePhotos";
import { useIsThere } from "./useIsThere";
import { VideoCaptureModal } from "./VideoCaptureModal";

interface Medium {
  /** A copy, which is the caller's to keep or to remove. A film's ends in "mp4" or "mov". */
  readonly path: string;
}

type Source = "camera" | "video" | "library";

interface Props extends PopupProps<Medium | readonly Medium[]> {
  /** The sources that are offered. If there are several, people choose one first. */
  readonly options?: readonly Source[];
  /** The title above the choice of sources. */
  readonly header?: string;
  /** Several pictures can be chosen from the library. */
  readonly multiple?: boolean;
  /** People move and enlarge one picture in a circle. The square around that is written in this size, as a JPEG. */
  readonly cropType?: "circle";
  readonly width?: number;
  readonly height?: number;
}

/** Gets a picture or a film from the camera, or from those that the device keeps. */
export const AddMediaSheet = ({
  options = ["camera", "library"],
  header = t("Add a picture"),
  multiple = false,
  cropType,
  width = 400,
  height = 400,
  ...popup
}: Props) => {
  const crop = cropType && { width, height };
  const [chosen, setChosen] = useState(options.length === 1 ? options[0] : undefined);
  const [uncut, setUncut] = useState<string | null>(null);
  const take = (media: readonly Medium[]) => {
    const [first] = media;
    if (!first) popup.cancel();
    else if (crop) setUncut(first.path);
    else popup.complete(multiple ? media : first);
  };
  if (uncut && crop) return <CropModal {...popup} path={uncut} size={crop} />;
  if (chosen === "camera") return <PhotoCaptureModal {...popup} crop={crop} />;
  if (chosen === "video") return <VideoCaptureModal {...popup} />;
  if (chosen === "library")
    return <Library take={take} multiple={multiple} withFilms={options.includes("video")} />;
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
      options
        .filter((source) => source !== "video" || cameraAccess.canFilm())
        .map((source) => {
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

interface LibraryProps {
  /** Called with an empty list when nothing was chosen. */
  readonly take: (media: readonly Medium[]) => void;
  readonly multiple: boolean;
  readonly withFilms: boolean;
}

/** The system's own chooser, which stands above everything by itself. */
const Library = ({ take, multiple, withFilms }: LibraryProps) => {
  const isThere = useIsThere();
  const choose = useEffectEvent(async () => {
    try {
      const paths = await pictures.choose({ multiple, withFilms });
      if (!isThere()) return await removePhotos(paths);
      take(paths.map((path) => ({ path })));
    } catch (error) {
      logGeneral.error("PICTURES_NOT_READ", error);
      SnackbarManager.show(t("The pictures could not be read. Try again."));
      take([]);
    }
  });
  useEffect(() => void choose(), []);
  // What somebody does in the chooser doesn't count as activity here.
  useKeptOpen(true);
  return null;
};
