import { useSyncExternalStore } from "react";
import { removePhotos } from "../../components/photo/removePhotos";
import { createListeners } from "../../platform/listeners";

/** A photo or film that lies on the device, as the mutations take it. */
export interface NoteMedia {
  readonly attachmentPath: string;
  readonly thumbnailPath: string | null;
  readonly fileExtension: string;
}

/** What somebody has begun to write. */
export interface Draft {
  /** Mentions are in their stored form. */
  readonly body: string;
  readonly media: NoteMedia | null;
  /** It is being made small, and not attached yet. */
  readonly isAdding: boolean;
}

const NOTHING: Draft = { body: "", media: null, isAdding: false };

// Outside of the screens: whoever is signed out by time finds theirs again.
const drafts = new Map<string, Draft>();
const changes = createListeners<void>();

const getDraft = (key: string): Draft => drafts.get(key) ?? NOTHING;

const isBegun = ({ body, media, isAdding }: Draft): boolean =>
  body.trim() !== "" || media !== null || isAdding;

/** With whether there is anything in it. */
export const useDraft = (key: string): Draft & { readonly isBegun: boolean } => {
  const draft = useSyncExternalStore(changes.add, () => getDraft(key));
  return { ...draft, isBegun: isBegun(draft) };
};

/** Of a comment, which each person has for themselves. */
export const getCommentKey = (noteId: string, personId: string): string => `${noteId} ${personId}`;

/** The first of these drafts in which there is anything. */
export const useBegunDraft = (keys: readonly string[]): string | undefined =>
  useSyncExternalStore(changes.add, () => keys.find((key) => isBegun(getDraft(key))));

export const changeDraft = (key: string, changed: Partial<Draft>): void => {
  drafts.set(key, { ...getDraft(key), ...changed });
  changes.tell();
};

/** Empties it for whoever saves it, who has its files from then on. */
export const takeDraft = (key: string): Draft => {
  const draft = getDraft(key);
  drafts.delete(key);
  changes.tell();
  return draft;
};

/** After a failure. False when something new was begun meanwhile, which stays. */
export const giveDraftBack = (key: string, draft: Draft): boolean => {
  if (isBegun(getDraft(key))) return false;
  changeDraft(key, draft);
  return true;
};

export const removeMedia = async ({ attachmentPath, thumbnailPath }: NoteMedia): Promise<void> =>
  removePhotos([attachmentPath, ...(thumbnailPath ? [thumbnailPath] : [])]);

/** Nobody wants it any more. */
export const dropDraft = (key: string): void => {
  const { media } = takeDraft(key);
  if (media) void removeMedia(media);
};

/** Whoever has dropped their draft meanwhile wants no photo either. */
export const addMedia = (key: string, media: NoteMedia): void => {
  if (getDraft(key).isAdding) changeDraft(key, { media, isAdding: false });
  else void removeMedia(media);
};
