import { PROTECTED_FOLDER } from "../platform/files/types";

/** Has one file for each connected location. The folder is protected, since these files contain keys. */
export const LOCATION_INFO_PATH = `${PROTECTED_FOLDER}/locations`;

export const getLocationInfoFilePath = (locationId: string): string =>
  `${LOCATION_INFO_PATH}/${locationId}.json`;

/** Gives an empty text for any other file of that folder. */
export const getLocationIdFromFileName = (fileName: string): string =>
  /^([a-f0-9]{32})\.json$/.exec(fileName)?.[1] ?? "";

/** Names the location to open, or asks for a new one. */
export const CURRENT_LOCATION_FILE_PATH = "currentLocation.txt";

export const MEDIA_PATH = "media";

/** Copies of databases while they are on their way to support. */
export const SENT_PATH = "sent";

/** Downloaded and captured files of a location. */
export const getLocationMediaFilesPath = (locationId: string): string => `${MEDIA_PATH}/${locationId}`;

/** Whether a name stays within its folder. Checked because servers name files, too. */
export const isPlainFileName = (name: string): boolean =>
  name !== "" && name !== "." && name !== ".." && !/[/\\\0]/.test(name);

/** `fileName` is what `File.local` keeps. */
export const getFullPath = (fileName: string, locationId: string): string =>
  `${getLocationMediaFilesPath(locationId)}/${fileName}`;

/** All locations share their fonts. */
export const getFontPath = (fileName: string): string => `fonts/${fileName}`;

/** Where older versions kept the media of their one location. */
export const getLegacyInternalFilesPath = (): string => "internalFiles";

/** Unsent rows of databases that were set aside, kept until new ones take them over. */
export const ESTATES_PATH = "unsentRows";

export const getEstatePath = (databaseName: string): string => `${ESTATES_PATH}/${databaseName}.json`;
