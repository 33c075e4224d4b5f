import { inject, Service, signal } from '@angular/core';
import { NavigationEnd, NavigationSkipped, NavigationStart, Router } from '@angular/router';
import { filter, merge } from 'rxjs';
import { Conference } from '../device/conference';
import { FirstScreen } from './first-screen.service';
import { texts } from './language.service';
import { PopUps, Question, ShownPanel } from './pop-ups.service';
import { controls } from './second-tap';
import { SideMenus } from './side-menus.service';
import { Writing } from './writing.service';

/** Opens what somebody is led to. */
export type Destination = () => unknown;

/** By these a person goes on without being led. */
const steps = ['click', 'input', 'ionBackButton', 'popstate'];

/** Takes somebody where a link, a message or a card leads that he has tapped, whatever covers the screen. */
@Service()
export class Guide {
  private readonly conference = inject(Conference);
  private readonly firstScreen = inject(FirstScreen);
  private readonly sideMenus = inject(SideMenus);
  private readonly popUps = inject(PopUps);
  private readonly router = inject(Router);
  private readonly texts = texts('depart');
  private readonly writing = inject(Writing);

  /** The latest search for what a tapped link or message names. It goes on when a session turns out to have ended: a link may need none. */
  private search: object | null = null;
  /** How often the person has gone on without being led. */
  private ownSteps = 0;
  /** What was tapped while the app was locked: each is led to in its turn. */
  private held: Promise<unknown> = Promise.resolve();
  /** What a tapped link or message names is still being looked for. */
  readonly searching = signal(false);
  /** Whether a half-written text may be left, asked once on each way. */
  private leaves?: () => Promise<boolean>;

  constructor() {
    for (const step of steps)
      addEventListener(
        step,
        ({ type, target }) => {
          if (type !== 'click' || (target instanceof Element && target.closest(controls))) this.stop();
        },
        true,
      );
    // The browser's forward button leads away from under a panel, too.
    this.router.events
      .pipe(filter((event) => event instanceof NavigationStart && event.navigationTrigger === 'popstate'))
      .subscribe(() => void Promise.all([this.clear(), this.popUps.closeAll(this.panels())]));
  }

  /**
   * Looks for what a link or a message names, and leads there. False when the person has gone on meanwhile: then it stays away.
   * Behind the lock nothing is even looked for.
   */
  lead(find: () => Promise<Destination | undefined>): Promise<boolean> {
    const { free, locked } = this.popUps;
    if (!locked) return this.seek(find);
    const led = this.held.then(async () => (await free) && (await this.popUps.free) && this.seek(find));
    this.held = led.catch(() => undefined);
    return led;
  }

  private async seek(find: () => Promise<Destination | undefined>): Promise<boolean> {
    const search = (this.search = {});
    const awaited = () => this.search === search;
    this.searching.set(true);
    try {
      const open = await find();
      if (!awaited()) return false;
      if (open) await this.go(open);
      return true;
    } finally {
      if (awaited()) this.searching.set(false);
    }
  }

  /** Leads to what is known already. A panel lies over those that are open; a page would lie beneath them. */
  async go(open: Destination): Promise<void> {
    if (!(await this.popUps.free)) return;
    const panels = this.panels();
    let arrived = false;
    let answer: Promise<boolean> | undefined;
    const leaves = (this.leaves = () => (answer ??= this.agrees(this.writing.hasText())));
    // A navigation to the address on show is skipped.
    const ends = this.router.events.pipe(filter((event) => event instanceof NavigationEnd || event instanceof NavigationSkipped));
    const arrivals = merge(this.firstScreen.shownAgain, ends).subscribe(() => (arrived = true));
    try {
      await Promise.all([this.clear(), open()]);
    } finally {
      arrivals.unsubscribe();
      this.leaves = undefined;
    }
    if (arrived && panels.length && (await leaves())) await this.popUps.closeAll(panels);
  }

  /** Before another page comes: false when somebody was led there, and would rather go on writing. */
  async mayLeave(): Promise<boolean> {
    return this.leaves?.() ?? true;
  }

  /** Asks before something written or unsaved is lost; true when it may be left. */
  async agrees(loses: boolean, wording?: Pick<Question, 'title' | 'yes'>): Promise<boolean> {
    if (!loses) return true;
    this.searching.set(false);
    const { title, text, yes, no } = this.texts();
    return !!(await this.popUps.ask({ title, text, yes, no, destroys: true, ...wording }));
  }

  /** For what comes late by itself: tells whether the person is still where he was. */
  atSamePlace(): () => boolean {
    const { ownSteps } = this;
    return () => ownSteps === this.ownSteps;
  }

  private stop(): void {
    this.ownSteps++;
    this.search = null;
    this.searching.set(false);
  }

  private panels(): ShownPanel[] {
    return [...this.popUps.shown].filter(({ blocker }) => !blocker);
  }

  /** A call and a menu lie over panels too. */
  private async clear(): Promise<void> {
    await Promise.all([this.conference.makeSmall(), this.sideMenus.close()]);
  }
}
