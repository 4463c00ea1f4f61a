import { useEffect, useRef, useState } from "react";
import { removePhotos } from "./removePhotos";

interface TemporaryPhoto {
  readonly photo: string | null;
  readonly setPhoto: (path: string | null) => void;
  /** The file is somebody else's from now on. */
  readonly giveAway: (path: string) => void;
}

/** Removes the file of a photo when another one takes its place, and when its pop-up closes, whoever closes that. */
export const useTemporaryPhoto = (): TemporaryPhoto => {
  const [photo, setPhoto] = useState<string | null>(null);
  const given = useRef<string | null>(null);
  useEffect(
    () => () => {
      if (photo && photo !== given.current) void removePhotos([photo]);
    },
    [photo],
  );
  return { photo, setPhoto, giveAway: (path) => void (given.current = path) };
};
