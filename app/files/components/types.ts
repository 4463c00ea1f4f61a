import type { FileInfo } from "../fileInfo";

/** The props of the viewers for all types of files. */
export interface ViewerProps {
  readonly fileInfo: FileInfo;
  /** Address of the file, or its path on the device, with or without "file://". */
  readonly uri?: string | null;
  /** The height follows from the width, and not from the surrounding place. */
  readonly responsive?: boolean;
  readonly maxHeight?: number;
  readonly disablePanZoom?: boolean;
  readonly disablePinchZoom?: boolean;
  readonly autoplay?: boolean;
  /** For pages that are only read: hides the bar for going back and forth, and runs no scripts. */
  readonly disableHeader?: boolean;
  /** The viewer fills the screen already. */
  readonly isFullScreen?: boolean;
  /** Called to show the file over the whole screen. */
  readonly onFullScreenPress?: () => void;
  /** Called when the file can't be shown. */
  readonly onError?: (error?: unknown) => void;
}
