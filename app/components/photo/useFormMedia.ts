import { useRef, useState } from "react";
import { usePromisePortal } from "../portal/PromisePortal";
import { type MediaSource, pickMedia } from "./pickMedia";
import { removePhotos } from "./removePhotos";

/**
 * The photo or film of a form, in the form of the mutation's input. "adding" while the device prepares the files, which can
 * take seconds: the form disables "Save" until then.
 */
export type FormMedia<Files> = Files | "adding" | null;

/**
 * The files to save. Throws while they are still being prepared, so that nothing is saved without its photo: "Try again"
 * stays enabled when "Save" is not.
 */
export const getReadyMedia = <Files>(media: FormMedia<Files>): Files | null => {
  if (media === "adding") throw new Error("The photo is still being prepared");
  return media;
};

/** How the chosen photo or film becomes the files of a form. */
export interface MediaKind<Files> {
  readonly prepare: (path: string) => Promise<Files>;
  readonly getPaths: (files: Files) => readonly string[];
}

interface MediaActions {
  /** Lets people take or choose a photo or film, which replaces the present one. */
  readonly add: (source: MediaSource) => Promise<void>;
  readonly remove: () => void;
}

export interface FormMediaControls<Files> extends MediaActions {
  readonly media: FormMedia<Files>;
}

interface MediaState<Files> {
  readonly get: () => FormMedia<Files>;
  readonly set: (media: FormMedia<Files>) => void;
}

/** Like `useFormMedia`, for a form whose photo is not kept in React, such as a draft that outlasts its screen. */
export const useMediaOf = <Files>(
  { get, set }: MediaState<Files>,
  { prepare, getPaths }: MediaKind<Files>,
): MediaActions => {
  const { showPortalAsync } = usePromisePortal();
  const removeFiles = (files: FormMedia<Files>) => {
    if (files !== null && files !== "adding") void removePhotos(getPaths(files));
  };
  return {
    add: async (source) => {
      const former = get();
      const added = await pickMedia(showPortalAsync, source, (path) => {
        set("adding");
        return prepare(path);
      });
      if (get() === "adding") set(added ?? former);
      // Deletes what was replaced, and everything if the form was dropped meanwhile.
      for (const files of [former, added]) if (files !== get()) removeFiles(files);
    },
    remove: () => {
      removeFiles(get());
      set(null);
    },
  };
};

/** The photo or film of a form. A form that is dropped without being saved must call `remove`, which deletes the files. */
export const useFormMedia = <Files>(kind: MediaKind<Files>): FormMediaControls<Files> => {
  const [media, setMedia] = useState<FormMedia<Files>>(null);
  const latest = useRef(media);
  const set = (next: FormMedia<Files>) => {
    latest.current = next;
    setMedia(next);
  };
  return { media, ...useMediaOf({ get: () => latest.current, set }, kind) };
};
