import { useDispatch, useSelector } from "react-redux";
import { graphql } from "react-relay";
import { Button, Loader } from "../../components";
import { getId } from "../../core/globalId";
import { t } from "../../core/translator";
import { useIsOffline, useLiveQuery } from "../../graphql/client";
import { addFilesToQueue, FileDownloadStatus, selectDownloads } from "../../sync/state/fileDownload";
import { DownloadStatus, getDownloadStatus, isOnDevice } from "../downloadStatus";
import type { FileInfo } from "../fileInfo";
import type { FileViewerContentQuery } from "./__generated__/FileViewerContentQuery.graphql";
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
  const isHere = isOnDevice(file);
  const { data } = useLiveQuery<FileViewerContentQuery>(
    graphql`
      query FileViewerContentQuery($id: ID!) {
        companyFile(id: $id) {
          id
          fileURI
          html
        }
      }
    `,
    { id: file.id ?? "" },
    { skip: isHere || !file.id },
  );
  const latest = { ...file, ...data?.companyFile };
  const found = getDownloadStatus(latest, isOnline);
  const hasCome = !isHere && found === DownloadStatus.DOWNLOADED;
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
