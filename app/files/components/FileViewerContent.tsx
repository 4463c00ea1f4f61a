/*
 * Chooses between a download message and the viewer itself for one file. The newest record of the
 * file and the connection yield a status, which a status from the parent can override, and the
 * first branch that matches is drawn. The download queue in the Redux store is read to tell a
 * failed download from a running one, and the retry button writes back to that queue.
 */
import { useDispatch, useSelector } from "react-redux";
import { Button, Loader } from "../../components";
import { getId } from "../../core/globalId";
import { t } from "../../core/translator";
import { useIsOffline } from "../../graphql/client";
import { addFilesToQueue, FileDownloadStatus, selectDownloads } from "../../sync/state/fileDownload";
import { DownloadStatus, getDownloadStatus, isOnDevice } from "../downloadStatus";
import type { FileInfo } from "../fileInfo";
import { useLatestFile } from "../useLatestFile";
import type { ViewerProps } from "./types";
import { Viewer } from "./Viewer";
import { ViewerMessage } from "./ViewerMessage";

interface Props extends Pick<ViewerProps, "disableHeader"> {
  readonly file: FileInfo;
  /** By default it follows from the file. */
  readonly downloadStatus?: DownloadStatus;
}

/** Shows one file, or how far its download is. */
export const FileViewerContent = ({ file, downloadStatus, disableHeader }: Props) => {
  const isOnline = !useIsOffline();
  const latest = useLatestFile(file) ?? file;
  const found = getDownloadStatus(latest, isOnline);
  // True when the file passed in was not on the device but its newest record is downloaded, so it
  // arrived in the meantime. The parent's downloadStatus is then out of date: with DOWLOADING
  // passed in and DOWNLOADED found, the file shows instead of an endless loader.
  const hasCome = !isOnDevice(file) && found === DownloadStatus.DOWNLOADED;
  const status = hasCome ? found : (downloadStatus ?? found);
  const dispatch = useDispatch();
  const download = useSelector(selectDownloads).get(getId(file.id) ?? "");

  if (status === DownloadStatus.NOT_DOWNLOADED)
    return (
      <ViewerMessage
        title={t("Download paused.")}
        description={t("Download will resume when this device is connected to the internet.")}
      />
    );
  // Has to stand before the plain DOWLOADING branch, which would otherwise show a failed download
  // as one in progress.
  if (status === DownloadStatus.DOWLOADING && download?.status === FileDownloadStatus.Error)
    return (
      <ViewerMessage
        title={t("The file could not be downloaded.")}
        description={t("Kevra tries again from time to time.")}
      >
        <Button
          onPress={() =>
            dispatch(addFilesToQueue([{ ...download, status: FileDownloadStatus.Pending, error: undefined }]))
          }
        >
          {t("Try again")}
        </Button>
      </ViewerMessage>
    );
  if (status === DownloadStatus.DOWLOADING)
    return (
      <ViewerMessage
        icon={<Loader containerStyle={{ flexGrow: 0 }} />}
        title={t("Download in progress.")}
        description={t("File will display when download is complete.")}
      />
    );
  // Without a fileURI the uri stays empty, instead of becoming a path that ends in "undefined".
  return (
    <Viewer
      explains
      fileInfo={latest}
      uri={latest.fileURI && `file://${latest.fileURI}`}
      autoplay={false}
      disableHeader={disableHeader}
    />
  );
};
