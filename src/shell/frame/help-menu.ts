import { Component, inject } from '@angular/core';
import { environment } from '../../core/environment';
import { kitElements } from '../../kit/angular';
import { HelpLinks } from './help-links';
import { SignedInUser } from './signed-in-user';

/**
 * The menu below the help icon of a wide window. It follows the icon in the markup, so that Tab leads from the icon
 * into it.
 */
@Component({
  selector: 'app-help-menu',
  imports: [kitElements],
  templateUrl: './help-menu.html',
  styleUrl: './menu.css',
})
export class HelpMenuComponent {
  protected readonly user = inject(SignedInUser);
  protected readonly help = inject(HelpLinks);
  protected readonly helpEmail = environment.HelpEmail;
  protected readonly commonViewport = document.documentElement;
}
