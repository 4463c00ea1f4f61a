import type { FileInfo } from "../fileInfo";

/** What the viewer of every kind of file gets. */
export interface ViewerProps {
  readonly fileInfo: FileInfo;
  /** The file's address, or its path on the device, with "file://" before it or not. */
  readonly uri?: string | null;
  /** As high as its width asks for, instead of as its place. */
  readonly responsive?: boolean;
  readonly maxHeight?: number;
  readonly disablePanZoom?: boolean;
  readonly disablePinchZoom?: boolean;
  readonly autoplay?: boolean;
  /** For a page that is only read: without the bar that leads back and forth in it, and without its scripts. */
  readonly disableHeader?: boolean;
  /** Has the whole screen already. */
  readonly isFullScreen?: boolean;
  /** Shows the file over the whole screen. */
  readonly onFullScreenPress?: () => void;
  /** The file cannot be shown. */
  readonly onError?: (error?: unknown) => void;
}
