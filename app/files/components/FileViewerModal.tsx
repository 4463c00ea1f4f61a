/*
 * Keeps the id of the file that shows and works out its index and record from the present list on
 * each render. On iOS all files are pages of a horizontal list, and the end of a swipe sets the
 * id; elsewhere a single file is mounted and the footer buttons set it. Once the id is no longer
 * in the list, nothing is drawn and useEndWhenClosed is told that the viewer is closed.
 */
import { useEffect, useEffectEvent, useRef, useState } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { type PopupProps, useAppTheme, useDimensions } from "../../components";
import { DialogFrame } from "../../components/portal/Layer";
import { useEndWhenClosed } from "../../components/portal/useEndWhenClosed";
import { device } from "../../platform/device";
import type { DownloadStatus } from "../downloadStatus";
import type { FileInfo } from "../fileInfo";
import { FileViewerContent } from "./FileViewerContent";
import { FileViewerFooter } from "./FileViewerFooter";
import { FileViewerHeader } from "./FileViewerHeader";
import { videoCurrentlyPlaying } from "./video/currentlyPlaying";

interface Props extends PopupProps {
  /** At least one file. The viewer closes when the one that shows is no longer among them. */
  readonly files: readonly FileInfo[];
  /**
   * Counts from 0 and matters only at mounting; a later change doesn't move the viewer to another
   * file.
   */
  readonly initialIndex?: number;
  readonly downloadStatus?: DownloadStatus;
  readonly openFileActions: (file: FileInfo, includeHeader: boolean) => void;
  readonly hideActionMenu?: boolean;
}

/**
 * All pages are equally wide, so a place can be calculated without measuring: at width 400, page 2
 * starts at 800. The list needs this to open at an initialScrollIndex whose page isn't rendered
 * yet.
 */
const getItemLayout = (length: number) => (_data: unknown, index: number) => ({
  length,
  offset: length * index,
  index,
});

/** Shows files over the whole screen, one at a time. */
export const FileViewerModal = ({
  files,
  initialIndex = 0,
  downloadStatus,
  openFileActions,
  hideActionMenu,
  open,
  cancel,
  requestClose,
}: Props) => {
  const { colors } = useAppTheme();
  const { width } = useDimensions();
  // An id survives changes of the list where an index would not. If b shows in a, b, c and a is
  // removed, the index goes from 1 to 0 and b still shows.
  const [openId, setOpenId] = useState(files[initialIndex]?.id);
  const currentIndex = files.findIndex(({ id }) => id === openId);
  const file = files[currentIndex];
  // Stands before the early return below, since hooks must run in the same order on every render.
  useEndWhenClosed({ open: open && file !== undefined, cancel });
  const pages = useRef<FlatList>(null);
  // As an effect event it reads the newest index and width without being a dependency, so a swipe
  // doesn't set off a scroll of its own. Where there is no list, the ref is null and nothing
  // happens.
  const stay = useEffectEvent(() =>
    pages.current?.scrollToOffset({ offset: currentIndex * width, animated: false }),
  );
  // Scrolls to the present file again: after the device was turned, pages are wider or narrower, and a file before this
  // one may be gone.
  useEffect(() => stay(), [width, files.length]);
  if (!file) return null;
  const isSwiped = device.info.platform === "ios";

  const arriveAt = (index: number) => {
    // A swipe that springs back ends on the same page, and its film should go on playing.
    if (index === currentIndex) return;
    // The list can keep the page that was left mounted, so its film wouldn't stop by itself.
    videoCurrentlyPlaying.current?.pause();
    setOpenId(files[index]?.id);
  };
  // The page is the rounded quotient: at width 400, an offset of 790 gives 1.975 and so page 2.
  // Outside iOS the key mounts the content anew for each file, so that no state passes from one to
  // the next.
  return (
    <DialogFrame onDismiss={cancel} style={{ backgroundColor: colors.surface }}>
      <FileViewerHeader
        fileInfo={file}
        close={requestClose}
        openMenu={() => openFileActions(file, false)}
        hideActionMenu={hideActionMenu}
      />
      <View style={styles.content}>
        {isSwiped ? (
          <FlatList
            ref={pages}
            horizontal
            pagingEnabled
            data={files}
            keyExtractor={({ id }, index) => id ?? String(index)}
            renderItem={({ item }) => (
              <View style={{ width }}>
                <FileViewerContent file={item} downloadStatus={downloadStatus} />
              </View>
            )}
            getItemLayout={getItemLayout(width)}
            initialScrollIndex={initialIndex}
            decelerationRate={0.9}
            showsHorizontalScrollIndicator={false}
            onMomentumScrollEnd={({ nativeEvent }) =>
              arriveAt(Math.round(nativeEvent.contentOffset.x / width))
            }
          />
        ) : (
          <FileViewerContent key={file.id} file={file} downloadStatus={downloadStatus} />
        )}
      </View>
      {!isSwiped && (
        <FileViewerFooter
          files={files}
          currentIndex={currentIndex}
          prev={() => setOpenId(files[currentIndex - 1]?.id)}
          next={() => setOpenId(files[currentIndex + 1]?.id)}
        />
      )}
    </DialogFrame>
  );
};

const styles = StyleSheet.create({ content: { flex: 1 } });
