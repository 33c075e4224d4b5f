import { Service } from '@angular/core';

/** Sounds of the app's files, and the phone's vibration. */
@Service()
export class Sounds {
  private readonly loaded = new Map<string, HTMLAudioElement>();

  preload(path: string): void {
    this.sound(path);
  }

  play(path: string): void {
    const sound = this.sound(path);
    sound.currentTime = 0;
    start(sound);
  }

  /** Lets a sound go on where it was, from its beginning if it had ended. One that still sounds isn't disturbed. */
  resume(path: string): void {
    start(this.sound(path));
  }

  pause(path: string): void {
    this.sound(path).pause();
  }

  /** Plays over and over until the returned function is called. */
  loop(path: string, volume = 1): () => void {
    const sound = new Audio(path);
    sound.loop = true;
    sound.volume = volume;
    start(sound);
    return () => {
      sound.pause();
      sound.removeAttribute('src');
    };
  }

  /** Plays once, from now on; it can pause, go on and, at its end, begin again. */
  ring(path: string): { play(): void; pause(): void } {
    const sound = new Audio(path);
    start(sound);
    return { play: () => start(sound), pause: () => sound.pause() };
  }

  /** Plays a recording once, and tells when it is over or can't be played. Returns the way to stop it. */
  once(address: string, over: () => void): () => void {
    const sound = new Audio(address);
    sound.addEventListener('ended', over);
    sound.addEventListener('error', over);
    sound.play().catch(over);
    return () => {
      sound.removeEventListener('ended', over);
      sound.removeEventListener('error', over);
      sound.pause();
    };
  }

  /** For so long, or in turns of vibration and pause; 0 ends it. */
  vibrate(ms: number | number[]): void {
    // Refused, with a complaint in the console, until the person has touched the page.
    if ('vibrate' in navigator && navigator.userActivation.hasBeenActive) navigator.vibrate(ms);
  }

  private sound(path: string): HTMLAudioElement {
    let sound = this.loaded.get(path);
    if (!sound) {
      sound = new Audio(path);
      sound.preload = 'auto';
      this.loaded.set(path, sound);
    }
    return sound;
  }
}

/** A browser refuses sound until the person has touched the page: the app goes on silently. */
function start(sound: HTMLAudioElement): void {
  sound.play().catch(() => undefined);
}
