import { nowInSeconds } from "../../core/time";
import { newId } from "../../core/uuid";
import { entity, int, text } from "./declare";

/** Every file known to the location: photos, documents, signatures, thumbnails, support copies. */
export const File = entity("File", {
  sync: "both",
  columns: {
    id: text({ key: true, default: newId }),
    uploadAttempts: int({ default: 0, syncDown: false }),
    isPrivate: int(),
    html: text(),
    companyId: text(),
    deviceDeleted: int({ default: 0 }),
    height: int(),
    processing: int(),
    bytes: int(),
    width: int(),
    fullSizeId: text(),
    name: text(),
    createTime: int({ default: nowInSeconds }),
    bucket: text(),
    deviceId: text(),
    deactivateTime: int(),
    thumbId: text(),
    fileExtension: text(),
    syncedTime: int(),
    updateTime: int(),
    ownerNoteId: text(),
    active: int({ default: 1 }),
    personId: text(),
    locationId: text(),
    /** The file's name in the location's media folder. */
    local: text({ index: true, syncDown: false }),
    dirtyTime: int(),
    uploaded: int(),
    downloadAttempts: int({ default: 0, syncDown: false }),
    serverDeleted: int({ default: 0 }),
    deleteAfterUpload: int(),
    itemResultId: text(),
    ownerNoteActionId: text(),
    /** Milliseconds, while all other times are in seconds. */
    downloaded: int({ syncDown: false }),
    type: int({ index: true }),
    isThumb: int(),
    s3File: text(),
  },
});
