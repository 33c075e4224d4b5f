import { Component, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { environment } from '../../../environments/environment';
import type { FollowRecord } from '../../records/bus';

/** The followed doctors in one row that scrolls sideways: a tap opens a profile. */
@Component({
  selector: 'app-vantulink-thumbnail',
  template: `
    @if (trans(); as trans) {
      <h2 [dir]="dir()">{{ trans.Doctors }}</h2>
    }
    <ul [dir]="dir()">
      @for (doctor of mydoctors(); track doctor.id_doctor) {
        <li>
          <button type="button" class="plain" (click)="toDoctor(doctor)">
            <img [src]="photo(doctor)" alt="" width="65" height="65" loading="lazy" />
            <span>{{ name(doctor) }}</span>
          </button>
        </li>
      }
    </ul>
  `,
  styles: `
    :host { display: flex; flex-direction: column; gap: var(--space-3) }
    ul { display: flex; gap: var(--space-3); margin: 0 calc(-1 * var(--space-4)); padding: 0 var(--space-4); overflow-x: auto; overscroll-behavior-x: contain; list-style: none; scrollbar-width: none }
    button { display: flex; flex-direction: column; align-items: center; gap: var(--space-1); inline-size: 84px; text-align: center }
    img { border-radius: var(--radius); background: var(--vantu-accent-soft); object-fit: cover }
    span { display: -webkit-box; overflow: hidden; font-size: 0.8125rem; line-height: 1.3; -webkit-box-orient: vertical; -webkit-line-clamp: 2 }
  `,
})
export class VantulinkThumbnailComponent {
  private readonly navigation = inject(NavController);

  readonly mydoctors = input.required<readonly FollowRecord[]>();
  readonly trans = input<{ Doctors: string } | null>(null);
  readonly dir = input('ltr');

  protected photo({ photo, gender }: FollowRecord): string {
    return `${environment.webHost}/${photo ? `uploads/offices/thumbnail/${photo}` : `img/icon/img-${gender === 'F' ? 'f' : 'm'}.svg`}`;
  }

  protected name({ firstname, lastname, firstname_ar, lastname_ar }: FollowRecord): string {
    return this.dir() === 'rtl' ? `${firstname_ar || firstname} ${lastname_ar || lastname}` : `${firstname} ${lastname}`;
  }

  protected toDoctor({ id_doctor }: FollowRecord): void {
    const data = JSON.stringify({ id: id_doctor });
    void this.navigation.navigateForward('/user-doctor-detais', { queryParams: { data, name: '', spec: '', type: false, index: 0 } });
  }
}
