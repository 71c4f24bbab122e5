import type { MessageId } from '@/locales';

export function validateMusicName(name: string): MessageId | undefined {
  if (!name.trim()) return 'settings.add_music.required_name';
  return /^[\p{L}\p{M}\p{N} .,'’&()_-]{1,100}$/u.test(name.trim())
    ? undefined
    : 'settings.add_music.musicname.format';
}

/** The first thing that keeps some music from being uploaded. */
export const validateMusic = (file: File | undefined, name: string): MessageId | undefined =>
  file ? validateMusicName(name) : 'settings.add_music.required_file';
