import { PROTECTED_FOLDER } from "../platform/files/types";

/** One file for each connected location. They hold its keys, so they lie protected. */
export const LOCATION_INFO_PATH = `${PROTECTED_FOLDER}/locations`;

export const getLocationInfoFilePath = (locationId: string): string =>
  `${LOCATION_INFO_PATH}/${locationId}.json`;

/** Empty for any other file of the folder. */
export const getLocationIdFromFileName = (fileName: string): string =>
  /^([a-f0-9]{32})\.json$/.exec(fileName)?.[1] ?? "";

/** Names the location to open, or asks for a new one. */
export const CURRENT_LOCATION_FILE_PATH = "currentLocation.txt";

export const MEDIA_PATH = "media";

/** Downloaded and captured files of a location. */
export const getLocationMediaFilesPath = (locationId: string): string => `${MEDIA_PATH}/${locationId}`;

/** Servers name files too, and none of these names may lead to another folder. */
export const isPlainFileName = (name: string): boolean =>
  name !== "" && name !== "." && name !== ".." && !/[/\\\0]/.test(name);

/** `fileName` is what `File.local` keeps. */
export const getFullPath = (fileName: string, locationId: string): string =>
  `${getLocationMediaFilesPath(locationId)}/${fileName}`;

/** Fonts are the same for all locations. */
export const getFontPath = (fileName: string): string => `fonts/${fileName}`;

/** Where older versions kept the media of their one location. */
export const getLegacyInternalFilesPath = (): string => "internalFiles";

/** What a database that was set aside still had to send, until a new one takes it over. */
export const getEstatePath = (databaseName: string): string => `unsentRows/${databaseName}.json`;
