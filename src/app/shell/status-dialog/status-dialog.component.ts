import { afterRenderEffect, Component, effect, ElementRef, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { filter, fromEvent, map } from 'rxjs';
import { StatusMessages } from '../../core/status-messages';
import { scrollAreas, scrollerOf } from '../../ui/bars/scroll-area';
import { CnxComponent } from '../cnx/cnx.component';

const shownFor = 8000;
/** Some 41 hours: in effect until the user pulls it away. */
const lockedFor = 150_000_000;
/** How far down the user has to pull it. */
const pullDistance = 20;

/** The global status bar along the bottom: what a request, the network or a sign-in had to say. */
@Component({
  selector: 'app-status-dialog',
  imports: [CnxComponent],
  template: `
    @if (statusBar.PopUpShow.value) {
      <div
        #bar
        class="bar"
        animate.enter="slide-in"
        animate.leave="slide-out"
        [class.link]="statusBar.dialogServiceData().status === 'config'"
        [style.translate]="'0 ' + pulled() + 'px'"
        (pointerdown)="grip = $event.clientY"
        (pointermove)="pull($event.clientY)"
        (pointerup)="release()"
        (pointercancel)="release()"
        (pointerleave)="release()"
        (click)="open()"
      >
        <app-cnx [msg]="statusBar.dialogServiceData().text" [colors]="color()" />
      </div>
    }
  `,
  styles: `
    .bar {
      position: fixed;
      z-index: var(--layer-status);
      inset-inline: 0;
      inset-block-end: 0;
      touch-action: none;
      user-select: none;
    }
    .bar.link {
      cursor: pointer;
    }
    app-cnx {
      padding: var(--space-4) var(--space-4) calc(var(--space-4) + env(safe-area-inset-bottom));
      font-size: 1rem;
    }
    .slide-in {
      animation: slide 220ms ease-out;
    }
    .slide-out {
      animation: slide 180ms ease-in reverse forwards;
    }
    @keyframes slide {
      from {
        transform: translateY(100%);
      }
    }
  `,
})
export class StatusDialogComponent {
  private readonly navigation = inject(NavController);
  protected readonly statusBar = inject(StatusMessages);
  private readonly bar = viewChild<ElementRef<HTMLElement>>('bar');
  protected readonly pulled = signal(0);
  protected grip: number | null = null;
  private readonly inView = toSignal(fromEvent(document, 'visibilitychange').pipe(map(() => !document.hidden)), {
    initialValue: !document.hidden,
  });

  constructor() {
    // What failed on a screen goes with it.
    inject(Router)
      .events.pipe(
        filter((event) => event instanceof NavigationEnd),
        takeUntilDestroyed(),
      )
      .subscribe(() => {
        if (['wifi', 'login', 'google'].includes(this.statusBar.dialogServiceData().status)) this.triggerClose();
      });
    // Each status has its own time on screen, also one that takes the place of another, or came while another app was on show.
    effect((onCleanup) => {
      const { lock } = this.statusBar.dialogServiceData();
      if (!this.statusBar.PopUpShow.value || !this.inView()) return;
      this.pulled.set(0);
      const timer = setTimeout(() => this.triggerClose(), lock ? lockedFor : shownFor);
      onCleanup(() => clearTimeout(timer));
    });
    // The screen makes room for the bar. Somebody who looks at the screen's end goes on seeing that, often the button to try again.
    afterRenderEffect(async () => {
      this.statusBar.dialogServiceData();
      const height = this.bar()?.nativeElement.offsetHeight ?? 0;
      const shown = height && document.elementsFromPoint(innerWidth / 2, innerHeight / 2).find((one) => one.matches(scrollAreas));
      const page = shown && (await scrollerOf(shown));
      const atEnd = page && page.scrollTop + page.clientHeight >= page.scrollHeight - 1;
      document.documentElement.style.setProperty('--status-height', `${height}px`);
      if (atEnd) page.scrollTop = page.scrollHeight;
    });
  }

  protected color(): string {
    const { color } = this.statusBar.dialogServiceData();
    return color && `var(--vantu-${color})`;
  }

  protected triggerClose(): void {
    this.statusBar.PopUpShow.next(false);
  }

  /** A bar about the account's settings leads to them. */
  protected open(): void {
    if (this.statusBar.dialogServiceData().status === 'config' && !this.pulled()) void this.navigation.navigateForward('/new-profil');
  }

  protected pull(y: number): void {
    if (this.grip !== null) this.pulled.set(Math.max(0, y - this.grip));
  }

  protected release(): void {
    this.grip = null;
    if (this.pulled() > pullDistance) this.triggerClose();
    else this.pulled.set(0);
  }
}
