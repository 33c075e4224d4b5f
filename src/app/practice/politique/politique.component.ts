import { Component, inject } from '@angular/core';
import { close } from 'ionicons/icons';
import { environment } from '../../../environments/environment';
import { PopUp } from '../../core/pop-ups.service';
import { IonIcon } from '../../ui/pictures/ion-icon';

/** The policy on personal data: the one legal text that the app carries itself, readable without a network. */
@Component({
  selector: 'app-politique',
  imports: [IonIcon],
  templateUrl: './politique.component.html',
  styleUrl: './politique.component.css',
  host: { dir: 'ltr', lang: 'fr' },
})
export class PolitiqueComponent {
  protected readonly popUp = inject(PopUp);
  protected readonly icon = close;
  protected readonly contact = environment.contactMail;
  protected readonly privacy = environment.privacyMail;
}
